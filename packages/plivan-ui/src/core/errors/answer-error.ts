import { codeForStatus, ERROR_CODES } from '@plivan/contract/error-codes.ts'
import { z } from 'zod'
import { PlivanApiError } from './api-error.ts'

const LOGGED_BODY_MAX = 1000

/** Builds the error for an answer whose status is not 200 to 299. `path` is only for the log. */
export function errorFromResponse(status: number, body: unknown, path = '') {
  const code = codeForStatus(status)
  const envelope = envelopeOf(status, body)
  if (envelope) {
    return new PlivanApiError(envelope.code, status, envelope.message, envelope.details)
  }
  if (typeof body !== 'string' || !body.trim()) {
    return new PlivanApiError(code, status, `HTTP ${status}`)
  }
  const webPage = isWebPage(body)
  console.warn('[plivan] a failed request answered something other than JSON', {
    status,
    // The query may hold private data.
    where: path.replace(/\?.*$/s, ''),
    webPage,
    length: body.length,
    body: body.slice(0, LOGGED_BODY_MAX),
  })
  return new PlivanApiError(
    code,
    status,
    unreadableAnswer(status, webPage),
    webPage ? { webPage } : undefined,
  )
}

/** Reads the server's own error. Replaces an unknown code with the one for the HTTP status. */
const envelopeOf = (status: number, body: unknown) =>
  z
    .object({
      error: z.object({
        code: z.enum(ERROR_CODES).catch(codeForStatus(status)),
        message: z.string().min(1).catch(`HTTP ${status}`),
        details: z.unknown().optional(),
      }),
    })
    .safeParse(body).data?.error

function unreadableAnswer(status: number, webPage: boolean) {
  if (status === 413) return 'That is too large for the server to take.'
  const thing = webPage ? 'a web page' : 'something that could not be read'
  return `The server gave back ${thing} instead of an answer. Try again in a minute.`
}

export const isWebPage = (body: unknown) =>
  typeof body === 'string' && /^\uFEFF?\s*<(?:!doctype|html)/i.test(body)

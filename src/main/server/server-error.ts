import { z } from 'zod'

/**
 * Our server's description of a refusal. Unknown codes are accepted, since a newer server may send
 * them.
 */
const ServerErrorSchema = z.object({
  error: z.object({
    code: z.string(),
    message: z.string().transform((message) => message.trim()),
    details: z
      .object({
        upstream: z.object({
          code: z.string().optional().catch(undefined),
          reason: z.string().optional().catch(undefined),
          status: z.number().optional().catch(undefined),
        }),
      })
      .optional()
      .catch(undefined),
  }),
})

/** Reads the error from the text of an answer. Null when the text does not come from our server. */
export function readServerError(text: string) {
  return ServerErrorSchema.safeParse(parseJson(text)).data?.error ?? null
}

/** A short code for the maker's refusal, or null when our server has passed none on. */
export function upstreamReason(error: ReturnType<typeof readServerError>) {
  const { code, reason, status } = error?.details?.upstream ?? {}
  if (code && reason) return `${code}/${reason}`
  const http = status === undefined ? undefined : `HTTP ${status}`
  return [code, http].filter(Boolean).join(', ') || null
}

/** Undefined for text that is not JSON, such as an empty one. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

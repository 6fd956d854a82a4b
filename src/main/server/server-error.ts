import { z } from 'zod'

/** What our server says about a refusal. Codes of newer servers pass as well. */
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

/** The refusal in an answer's text. Null when something else than our server wrote it. */
export function readServerError(text: string) {
  return ServerErrorSchema.safeParse(parseJson(text)).data?.error ?? null
}

/** Why the maker's service refused, in a few characters, when our server passed that on. */
export function upstreamReason(error: ReturnType<typeof readServerError>) {
  const { code, reason, status } = error?.details?.upstream ?? {}
  if (code && reason) return `${code}/${reason}`
  const http = status === undefined ? undefined : `HTTP ${status}`
  return [code, http].filter(Boolean).join(', ') || null
}

/** Undefined for what is no JSON, an empty text for one. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

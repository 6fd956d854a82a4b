import { HTTPException } from 'hono/http-exception'

/** What a page says of a refusal. Anything else that was thrown is a fault of the service. */
export function wordsOfRefusal(error: unknown) {
  if (error instanceof HTTPException) return error.message
  throw error
}

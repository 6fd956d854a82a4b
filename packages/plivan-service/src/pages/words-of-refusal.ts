import { HTTPException } from 'hono/http-exception'

/** Returns the message of a refusal. Rethrows other errors, which are faults of the service. */
export function wordsOfRefusal(error: unknown) {
  if (error instanceof HTTPException) return error.message
  throw error
}

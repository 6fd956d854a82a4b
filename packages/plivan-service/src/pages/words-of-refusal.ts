import { HTTPException } from 'hono/http-exception'

/** The sentence of a refusal. Other errors are faults of the service and are thrown again. */
export function wordsOfRefusal(error: unknown) {
  if (error instanceof HTTPException) return error.message
  throw error
}

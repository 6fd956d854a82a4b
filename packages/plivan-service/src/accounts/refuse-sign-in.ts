import { HTTPException } from 'hono/http-exception'

/** The details that the account API adds to the message of a failed sign-in. */
interface Reason {
  code: 'BAD_USER_INPUT' | 'FORBIDDEN' | 'RATE_LIMITED'
  reason?: string
  attempts_left?: number
  google?: boolean
  kind?: 'personal' | 'company'
}

export function refuseSignIn(message: string, reason: Reason): never {
  throw new HTTPException(400, { message, cause: reason })
}

export const refuseInput = (reason: string, message: string, more: Partial<Reason> = {}) =>
  refuseSignIn(message, { code: 'BAD_USER_INPUT', reason, ...more })

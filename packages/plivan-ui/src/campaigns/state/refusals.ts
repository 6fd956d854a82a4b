import type { ActionNotDone, ActionResult } from '../../core/actions/action-result.ts'
import { errorCodeOf } from '../../core/analytics/track.ts'

/** The reason for a change that was not made although no request failed. Reports include its code. */
class NotMadeError extends Error {
  override readonly name = 'NotMadeError'
  readonly code: string

  constructor(code: string, message: string) {
    super(message)
    this.code = code
  }
}

export function refuseWithCode(code: string, message: string) {
  const error = new NotMadeError(code, message)
  return { ok: false, why: 'refused', message, error } as const satisfies ActionNotDone
}

/** Returns the error code for reports, or undefined if the change was made. */
export function writeErrorCode(result: ActionResult) {
  if (result.ok) return undefined
  const error = 'error' in result ? result.error : undefined
  return errorCodeOf(error) ?? (error instanceof NotMadeError ? error.code : 'UNKNOWN')
}

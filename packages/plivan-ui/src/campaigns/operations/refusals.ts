import type { MetaWrite } from '@plivan/contract/records/meta-write.ts'
import {
  type ActionNotDone,
  type ActionResult,
  resultOf,
} from '../../core/actions/action-result.ts'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { OPERATIONS_COPY as COPY } from './operations-copy.ts'

/** Why a change came to nothing though no request failed. Reports name it by its code. */
class NotMadeError extends Error {
  override readonly name = 'NotMadeError'
  readonly code: string

  constructor(code: string, message: string) {
    super(message)
    this.code = code
  }
}

export function refusedAs(code: string, message: string): ActionNotDone {
  return { ok: false, why: 'refused', message, error: new NotMadeError(code, message) }
}

/** Sends a change to Meta. An answer that says that nothing was changed is a refusal too. */
export async function changeAtMeta<Answer extends MetaWrite>(
  change: Promise<Answer>,
): Promise<ActionResult<{ value: Answer }>> {
  const result = await resultOf(change)
  if (!result.ok) return result
  if (result.value.dryRun) return refusedAs('DRY_RUN', COPY.trial)
  return result.value.ok ? result : refusedAs('UNKNOWN', COPY.notMade)
}

/** How reports name what went wrong; undefined for a change that was made. */
export function writeErrorCode(result: ActionResult) {
  if (result.ok) return undefined
  const error = 'error' in result ? result.error : undefined
  return errorCodeOf(error) ?? (error instanceof NotMadeError ? error.code : 'UNKNOWN')
}

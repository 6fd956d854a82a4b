import type { MetaWrite } from '@plivan/contract/records/meta-write.ts'
import { type ActionResult, resultOf } from '../../core/actions/action-result.ts'
import { OPERATIONS_COPY as COPY } from '../operations/operations-copy.ts'
import { refuseWithCode } from '../state/refusals.ts'

/** Sends a change to Meta. An answer that reports no change counts as a refusal too. */
export async function changeAtMeta<Answer extends MetaWrite>(
  change: Promise<Answer>,
): Promise<ActionResult<{ value: Answer }>> {
  const result = await resultOf(change)
  if (!result.ok) return result
  if (result.value.dryRun) return refuseWithCode('DRY_RUN', COPY.trial)
  return result.value.ok ? result : refuseWithCode('UNKNOWN', COPY.notMade)
}

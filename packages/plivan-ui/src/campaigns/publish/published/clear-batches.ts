import { create } from 'zustand'
import { type ActionResult, resultOf } from '../../../core/actions/action-result.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { updateState } from '../../../core/slots/server-state.ts'
import { dismissedWithin, parseDismissed } from '../../state/dismissed-batches.ts'
import { dismissedKeyOf } from '../../state/slot-keys.ts'
import { batchesNow } from '../sending/batches.ts'

/** Batches that the member has put away in this window, also where that could not be stored. */
export const useCleared = create<{ ids: readonly string[] }>(() => ({ ids: [] }))
onSignOut(() => useCleared.setState({ ids: [] }))

/** Puts batches away for the signed-in member. Other members still see them. */
export async function clearBatches(adSetId: string, ids: readonly string[]): Promise<ActionResult> {
  useCleared.setState((cleared) => ({ ids: [...cleared.ids, ...ids] }))
  const key = dismissedKeyOf(adSetId)
  if (!key) return { ok: true }
  const at = new Date().toISOString()
  const marks = ids.map((batchId) => ({ batchId, at }))
  const there = new Set(batchesNow(adSetId).map(({ id }) => id))
  return resultOf(
    updateState('user', key, (value) => dismissedWithin(marks, parseDismissed(value), there)),
  )
}

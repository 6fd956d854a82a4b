import { creditsAdapter } from '../../account/entry/credits.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { APPROVAL_COPY } from './approval-copy.ts'

/**
 * Returns whether the balance is too low, and if so offers to buy credits. `neededNow` is called
 * after the prices have been refreshed. An unknown balance blocks nothing.
 */
export async function shortOfCredits(neededNow: () => number) {
  const credits = creditsAdapter.get()
  const { status } = await credits.refresh()
  const needed = neededNow()
  if (status !== 'ready' || needed <= 0 || credits.can(needed)) return false
  toast(APPROVAL_COPY.notEnough(needed))
  useUiStore.getState().openBuyCredits('ticket_execute', needed)
  return true
}

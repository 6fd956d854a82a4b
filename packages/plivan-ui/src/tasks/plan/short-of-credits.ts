import { creditsAdapter } from '../../account/entry/credits.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { APPROVAL_COPY } from './approval-copy.ts'

/**
 * Offers to buy credits when the balance does not cover what is needed, which is asked for once the
 * prices are read anew. An unknown balance holds nothing up.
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

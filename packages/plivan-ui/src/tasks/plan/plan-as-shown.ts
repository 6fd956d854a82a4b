import { usePlivan } from '../../core/store/plivan-store.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { APPROVAL_COPY as COPY } from './approval-copy.ts'

/**
 * Returns whether the plan on the page is still the latest one of the chat, and otherwise tells the
 * operator. The server would run the newer plan, at its own price.
 */
export async function hasPlanAsShown(ticketId: string) {
  const { snapshots, loadTicket } = usePlivan.getState()
  const shown = snapshots[ticketId]
  // If the chat cannot be loaded, the press itself fails and shows the reason.
  const now = await loadTicket(ticketId).catch(() => null)
  if (!shown || !now || now.plans.at(-1)?.id === shown.plans.at(-1)?.id) return true
  showFailure(COPY.changed, 'task_plan_changed')
  return false
}

import { usePlivan } from '../../core/store/plivan-store.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { APPROVAL_COPY as COPY } from './approval-copy.ts'

/**
 * Whether the plan on the page is still the latest one of the chat. The server would run a newer
 * plan, at its own price. Tells the operator if there is one.
 */
export async function hasPlanAsShown(ticketId: string) {
  const { snapshots, loadTicket } = usePlivan.getState()
  const shown = snapshots[ticketId]
  // Without an answer the press itself will fail, and say why.
  const now = await loadTicket(ticketId).catch(() => null)
  if (!shown || !now || now.plans.at(-1)?.id === shown.plans.at(-1)?.id) return true
  showFailure(COPY.changed, 'task_plan_changed')
  return false
}

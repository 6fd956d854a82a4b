import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { isUnanswered } from '../../core/actions/action-result.ts'
import { isNetworkError } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/**
 * Sends a request that starts paid work or leads to it, and returns the updated chat. If the answer
 * is lost, the work may have started anyway and must not be paid for twice, so the chat is read
 * again and `hasBegun` checks whether it did.
 */
export async function sendPaid(
  ticketId: string,
  request: () => Promise<TicketSnapshot>,
  hasBegun: (snapshot: TicketSnapshot) => boolean,
) {
  const { setSnapshot, loadTicket } = usePlivan.getState()
  try {
    const answer = await request()
    setSnapshot(answer)
    return answer
  } catch (error) {
    if (!isNetworkError(error) && !isUnanswered(error)) throw error
    // If this read fails too, the first failure is reported.
    const snapshot = await loadTicket(ticketId).catch(() => null)
    if (!snapshot || !hasBegun(snapshot)) throw error
    return snapshot
  }
}

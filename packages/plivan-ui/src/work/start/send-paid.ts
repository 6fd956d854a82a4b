import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { isUnanswered } from '../../core/actions/action-result.ts'
import { isNetworkError } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/**
 * Sends a request that starts paid work, or leads to it. Without an answer the work may have begun all
 * the same, and must not be asked or paid for twice, so the chat is read again. `hasBegun` tells it from
 * the chat. Gives the chat as it is then.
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
    // When this read fails too, the first failure is the one to tell.
    const snapshot = await loadTicket(ticketId).catch(() => null)
    if (!snapshot || !hasBegun(snapshot)) throw error
    return snapshot
  }
}

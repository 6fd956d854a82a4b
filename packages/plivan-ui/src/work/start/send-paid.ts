import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { isUnanswered } from '../../core/actions/action-result.ts'
import { isNetworkError } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/**
 * Sends a request that starts paid work, or leads to it, and returns the chat afterwards. A request
 * without an answer may have begun the work all the same, which must not be ordered or paid for
 * twice. So the chat is read again, and `hasBegun` decides from it whether the work began.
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
    // When this read fails too, the first failure is the one to report.
    const snapshot = await loadTicket(ticketId).catch(() => null)
    if (!snapshot || !hasBegun(snapshot)) throw error
    return snapshot
  }
}

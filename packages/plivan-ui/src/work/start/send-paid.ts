import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { isNetworkError } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/**
 * Sends a request that starts paid work. Without an answer the work may have begun all the same, and
 * must not be paid for twice, so the chat is read again. `hasBegun` tells it from the chat.
 */
export async function sendPaid(
  ticketId: string,
  request: () => Promise<TicketSnapshot>,
  hasBegun: (snapshot: TicketSnapshot) => boolean,
) {
  const { setSnapshot, loadTicket } = usePlivan.getState()
  try {
    setSnapshot(await request())
  } catch (error) {
    if (!isNetworkError(error)) throw error
    const snapshot = await loadTicket(ticketId)
    if (!snapshot || !hasBegun(snapshot)) throw error
  }
}

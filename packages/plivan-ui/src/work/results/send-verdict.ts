import type { ReviewVariants } from '@plivan/contract/records/ticket-actions.ts'
import { api } from '../../core/api/api.ts'
import { isNetworkError } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/** Sends one verdict. The store then holds the ticket as the answer tells it. */
export async function sendVerdict(
  ticketId: string,
  verdict: 'approve' | 'decline' | 'skip',
  body: ReviewVariants,
) {
  const { setSnapshot, loadTicket } = usePlivan.getState()
  try {
    const answer = await api.tickets.variants[verdict](ticketId, body)
    setSnapshot(answer)
    return answer
  } catch (error) {
    // The server may have taken it without an answer. Then the chat shows it.
    if (isNetworkError(error)) loadTicket(ticketId).catch(() => {})
    throw error
  }
}

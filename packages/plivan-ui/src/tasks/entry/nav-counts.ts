import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { ticketNeedsYou } from './ticket-needs-you.ts'
import { variantsToReview } from './to-review.ts'

/** The counts on the rail's items. */
export const useNavCounts = () => navCountsOf(usePlivan(({ tickets }) => tickets))

function navCountsOf(tickets: Readonly<Record<string, TicketSummary>>) {
  const waiting = Object.values(tickets).filter(ticketNeedsYou)
  return {
    tasks: waiting.length,
    library: waiting.reduce((sum, ticket) => sum + variantsToReview(ticket).length, 0),
  }
}

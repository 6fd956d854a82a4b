import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { ticketNeedsYou } from './ticket-needs-you.ts'

/** The counts on the rail's items. */
export const useNavCounts = () => navCountsOf(usePlivan(({ tickets }) => tickets))

function navCountsOf(tickets: Readonly<Record<string, TicketSummary>>) {
  const waiting = Object.values(tickets).filter(ticketNeedsYou)
  return {
    tasks: waiting.length,
    library: waiting.reduce((sum, ticket) => sum + toReview(ticket), 0),
  }
}

/** The pictures and videos of a run that stopped for the operator's verdict. */
const toReview = ({ execution, variants }: TicketSummary) =>
  execution.status === 'waiting_review'
    ? variants.filter(
        ({ status, step }) => status === 'pending' && (!execution.gate || step === execution.gate),
      ).length
    : 0

import type { TicketSnapshot, TicketSummary } from '@plivan/contract/records/ticket.ts'
import { isProposed, latestRequest, needsInput, reviewCount } from './ticket-needs.ts'

/** Makes the board card of a whole ticket. */
export function summaryOfSnapshot(
  { ticket, requests, plans, unread }: TicketSnapshot,
  held?: TicketSummary,
): TicketSummary {
  const work = { requests, plans, execution: ticket.execution }
  const request = latestRequest(requests)
  const planReady = request?.analysisState === 'ready' && ticket.execution.status === 'idle'
  // A ready plan counts as one, also before its record has arrived.
  const unlistedPlan = planReady && !plans.some(isProposed)
  return {
    ...ticket,
    remoteId: held ? held.remoteId : ticket.id,
    latestRequest: request,
    planReady,
    needsInput: needsInput(work),
    unreadCount: unread.count,
    reviewCount: reviewCount(work) + (unlistedPlan ? 1 : 0),
  }
}

import type { TicketSnapshot, TicketSummary } from '@plivan/contract/records/ticket.ts'
import { latestRequest, needsInput, freshPlan, reviewCount } from './ticket-needs.ts'

/** Builds the board card of a full ticket. */
export function summaryOfSnapshot(
  { ticket, requests, plans, unread }: TicketSnapshot,
  held?: TicketSummary,
): TicketSummary {
  const work = { requests, plans, execution: ticket.execution }
  return {
    ...ticket,
    remoteId: held ? held.remoteId : ticket.id,
    latestRequest: latestRequest(requests),
    planReady: freshPlan(work) !== null,
    needsInput: needsInput(work),
    unreadCount: unread.count,
    reviewCount: reviewCount(work),
  }
}

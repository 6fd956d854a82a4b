import { atMetaLimit, doneWithIssues } from '@plivan/contract/records/execution.ts'
import { planningAtMetaLimit } from '@plivan/contract/records/request.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'

/** Whether a chat or a job can only go on with the operator. */
export function ticketNeedsYou(ticket: TicketSummary) {
  if (ticket.archivedAt !== null) return false
  const { execution, latestRequest } = ticket
  return (
    ticket.needsInput ||
    (ticket.planReady && ticket.planApprovedAt == null) ||
    execution.status === 'waiting_review' ||
    planningAtMetaLimit(latestRequest) ||
    atMetaLimit(execution) ||
    doneWithIssues(execution)
  )
}

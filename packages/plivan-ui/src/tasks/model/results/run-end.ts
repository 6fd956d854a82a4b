import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { latestRequest } from '../../../core/store/ticket-needs.ts'
import { timeOf } from '../time-of.ts'

/**
 * When the run ended, in epoch milliseconds. If a new request ended it, this is just before that
 * request, so that the chat shows the outcome above the request.
 */
export function runEnd({ ticket, requests }: Pick<TicketSnapshot, 'ticket' | 'requests'>) {
  const { startedAt, finishedAt } = ticket.execution
  const end = timeOf(finishedAt)
  const asked = timeOf(latestRequest(requests)?.createdAt)
  return timeOf(startedAt) < asked ? Math.min(end, asked - 1) : end
}

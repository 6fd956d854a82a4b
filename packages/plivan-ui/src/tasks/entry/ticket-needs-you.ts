import { atMetaLimit, doneWithIssues } from '@plivan/contract/records/execution.ts'
import { planningAtMetaLimit } from '@plivan/contract/records/request.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { roundApproved, type TaskRecords } from '../model/status/task-record.ts'
import { hasOpenPlan } from './open-plan.ts'

type TicketNeed = 'question' | 'review' | 'meta' | 'partial' | 'plan'

/** Why a chat or a job waits for the operator, or null when it does not. */
export function ticketNeed(ticket: TicketSummary, records: TaskRecords = {}): TicketNeed | null {
  const { execution, latestRequest } = ticket
  if (ticket.archivedAt !== null) return null
  if (ticket.needsInput) return 'question'
  if (execution.status === 'waiting_review') return 'review'
  if (planningAtMetaLimit(latestRequest) || atMetaLimit(execution)) return 'meta'
  if (doneWithIssues(execution)) return 'partial'
  return hasOpenPlan(ticket) && !roundApproved(ticket, records[ticket.id]) ? 'plan' : null
}

export const ticketNeedsYou = (ticket: TicketSummary, records?: TaskRecords) =>
  ticketNeed(ticket, records) !== null

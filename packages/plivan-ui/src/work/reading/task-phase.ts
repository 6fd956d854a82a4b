import { atMetaLimit } from '@plivan/contract/records/execution.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { TaskRecord } from '../record/task-record.ts'
import { isReviewed } from '../runs/steps.ts'
import { readTicket } from './ticket-reading.ts'

export type TaskPhase =
  | 'needs-answer'
  | 'waiting'
  | 'failed'
  | 'stopped'
  | 'partial'
  | 'done'
  | 'queued'
  | 'making'
  | 'drawing'
  | 'planning'
  | 'plan-ready'
  | 'todo'

/** How far the work on a ticket has come. Used wherever its progress is shown. */
export function taskPhase(ticket: TicketSummary, record?: TaskRecord): TaskPhase {
  const { execution, variants } = ticket
  const { stage } = readTicket(ticket, record)
  switch (stage) {
    case 'question':
      return 'needs-answer'
    case 'review':
      return 'waiting'
    case 'metaLimit':
      return atMetaLimit(execution) ? 'queued' : 'planning'
    case 'running':
      if (execution.status === 'queued') return 'queued'
      return isReviewed(variants) ? 'making' : 'drawing'
    case 'planningWaits':
      return 'planning'
    case 'plan':
      return 'plan-ready'
    case 'approved':
      return 'todo'
    case 'planningFailed':
      return 'failed'
    case 'paused':
      return 'stopped'
    case 'partial':
    case 'queued':
    case 'planning':
    case 'failed':
    case 'stopped':
    case 'done':
    case 'todo':
      return stage
  }
}

import { doneWithIssues } from '@plivan/contract/records/execution.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'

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

/** How far a chat or a job is. A run says more than the plan that it came from. */
export function taskPhase(ticket: TicketSummary): TaskPhase {
  if (ticket.needsInput) return 'needs-answer'
  const { execution, variants } = ticket
  switch (execution.status) {
    case 'waiting_input':
      return 'needs-answer'
    case 'waiting_review':
      return 'waiting'
    case 'failed':
      return 'failed'
    case 'cancelled':
      return 'stopped'
    case 'done':
      return doneWithIssues(execution) ? 'partial' : 'done'
    case 'queued':
    case 'pending_capacity':
      return 'queued'
    case 'running':
      return variants.some(({ reviewedAt }) => reviewedAt !== null) ? 'making' : 'drawing'
    case 'idle':
      return planPhase(ticket)
  }
}

function planPhase({ planReady, autoExecute, latestRequest }: TicketSummary): TaskPhase {
  if (planReady) return autoExecute ? 'planning' : 'plan-ready'
  switch (latestRequest?.analysisState ?? 'pending') {
    case 'waiting_input':
      return 'needs-answer'
    case 'cancelled':
      return 'stopped'
    case 'failed':
    case 'uncertain':
      return 'failed'
    case 'pending':
    case 'analysing':
      return 'planning'
    case 'ready':
    case 'superseded':
      return autoExecute ? 'planning' : 'todo'
  }
}

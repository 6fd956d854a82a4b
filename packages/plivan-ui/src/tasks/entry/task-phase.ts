import { doneWithIssues, EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { PLANNING } from '../model/constants.ts'
import { isReviewed } from '../model/runs/steps.ts'
import { hasOpenPlan } from './open-plan.ts'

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

/** How far a chat or a job is. The latest of its plans and runs decides. */
export function taskPhase(ticket: TicketSummary): TaskPhase {
  if (ticket.needsInput) return 'needs-answer'
  const { execution, variants } = ticket
  if (!EXECUTION_IN_FLIGHT.includes(execution.status) && isPlannedAnew(ticket)) {
    return planPhase(ticket)
  }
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
      return isReviewed(variants) ? 'making' : 'drawing'
    case 'idle':
      return planPhase(ticket)
  }
}

const isPlannedAnew = (ticket: TicketSummary) =>
  hasOpenPlan(ticket) ||
  (ticket.latestRequest !== null && PLANNING.includes(ticket.latestRequest.analysisState))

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

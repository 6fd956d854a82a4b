import {
  atMetaLimit,
  doneWithIssues,
  EXECUTION_IN_FLIGHT,
} from '@plivan/contract/records/execution.ts'
import { planningAtMetaLimit, planningWaitsForMeta } from '@plivan/contract/records/request.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { isProposed, latestRequest, needsInput } from '../../core/store/ticket-needs.ts'

/** Where an opened chat stands. A plan made after a run outweighs what became of the run. */
export function taskState(snapshot: TicketSnapshot, tickets: AccountData['tickets']) {
  const { ticket, requests, plans } = snapshot
  const { execution } = ticket
  const request = latestRequest(requests)
  const analysis = request?.analysisState
  const plan = freshPlan(snapshot)

  if (ticket.archivedAt !== null) return 'archived'
  if (planningAtMetaLimit(request)) return 'metaLimit'
  if (planningWaitsForMeta(request)) return 'queued'
  if (analysis === 'pending' || analysis === 'analysing') return 'planning'
  if (needsInput({ requests, execution })) return 'question'
  if (plan) return ticket.planApprovedAt == null ? 'plan' : 'approved'
  switch (execution.status) {
    case 'queued':
    case 'running':
      return jobsOf(ticket, tickets).some(({ execution: run }) => atMetaLimit(run))
        ? 'metaLimit'
        : 'running'
    case 'pending_capacity':
      return atMetaLimit(execution) ? 'metaLimit' : 'queued'
    case 'waiting_review':
      return execution.gate === 'keyframes' ? 'frames' : 'review'
    case 'failed':
      return 'failed'
    case 'cancelled':
      return 'paused'
    case 'done':
      return doneWithIssues(execution) ? 'partial' : 'done'
    case 'idle':
    case 'waiting_input':
      break
  }
  if (analysis === 'failed' || analysis === 'uncertain') return 'failed'
  if (analysis === 'cancelled') return 'stopped'
  return analysis === 'ready' && plans.some(({ status }) => status === 'approved')
    ? 'approved'
    : 'todo'
}

/** The jobs of the latest round that are on the board. */
function jobsOf({ jobs }: TicketSnapshot['ticket'], tickets: AccountData['tickets']) {
  const ids = new Set<string | null>(jobs.map(({ remoteId }) => remoteId))
  return Object.values(tickets).filter(({ remoteId }) => ids.has(remoteId))
}

/** The proposed plan that waits for the operator, unless a run has come since. */
export function freshPlan({ ticket: { execution }, requests, plans }: TicketSnapshot) {
  const plan = plans.find(isProposed)
  if (!plan || latestRequest(requests)?.analysisState !== 'ready') return null
  if (execution.status === 'idle') return plan
  if (EXECUTION_IN_FLIGHT.includes(execution.status)) return null
  const ranAt = execution.finishedAt ?? execution.startedAt
  return ranAt !== null && Date.parse(plan.createdAt) > Date.parse(ranAt) ? plan : null
}

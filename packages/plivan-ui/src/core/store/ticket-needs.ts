import {
  atMetaLimit,
  doneWithIssues,
  EXECUTION_IN_FLIGHT,
  type TicketExecution,
} from '@plivan/contract/records/execution.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import { planningAtMetaLimit, type TicketRequest } from '@plivan/contract/records/request.ts'

interface TicketWork {
  requests: TicketRequest[]
  plans: Pick<Plan, 'status'>[]
  execution: TicketExecution
}

export const latestRequest = (requests: TicketRequest[]) => requests.at(-1) ?? null

/** Whether the agent is waiting for the operator's answer. */
export const needsInput = ({ requests, execution }: Omit<TicketWork, 'plans'>) =>
  execution.status === 'waiting_input' || latestRequest(requests)?.analysisState === 'waiting_input'

export const metaLimitReached = ({ requests, execution }: Omit<TicketWork, 'plans'>) =>
  atMetaLimit(execution) || planningAtMetaLimit(latestRequest(requests))

/**
 * The plan that can be run now, approved or not: the latest request is planned, no run is in
 * progress, and the last run is older than the plan. Board cards report the same as `planReady`.
 */
export function freshPlan<Listed extends Pick<Plan, 'status' | 'createdAt'>>({
  requests,
  plans,
  execution,
}: Omit<TicketWork, 'plans'> & { plans: Listed[] }): Listed | null {
  const plan = plans.findLast(({ status }) => status === 'proposed' || status === 'approved')
  if (!plan || latestRequest(requests)?.analysisState !== 'ready') return null
  // A run refused for lack of credits never started.
  if (execution.status === 'idle' || execution.failureCode === 'not_enough_credits') return plan
  const ranAt = Date.parse(execution.finishedAt ?? execution.startedAt ?? '')
  const isOver = !EXECUTION_IN_FLIGHT.includes(execution.status)
  return isOver && Date.parse(plan.createdAt) > ranAt ? plan : null
}

/** Counts the decisions that the ticket needs from the operator. */
export function reviewCount(work: TicketWork) {
  const { requests, plans, execution } = work
  const analysis = latestRequest(requests)?.analysisState
  const waiting = [
    analysis === 'failed' || analysis === 'uncertain',
    execution.status === 'failed' || execution.status === 'waiting_review',
    needsInput(work),
    metaLimitReached(work),
    doneWithIssues(execution),
  ]
  return plans.filter(isProposed).length + waiting.filter(Boolean).length
}

export const isProposed = (plan: Pick<Plan, 'status'>) => plan.status === 'proposed'

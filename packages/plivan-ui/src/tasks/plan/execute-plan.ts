import {
  atMetaLimit,
  EXECUTION_IN_FLIGHT,
  type TicketExecution,
} from '@plivan/contract/records/execution.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { TicketRequest } from '@plivan/contract/records/request.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { ranTaskPlan } from '../../work/record/task-changes.ts'
import { startRun } from '../../work/start/start-run.ts'
import { planCost, planCredits } from '../model/plans/plan-cost.ts'
import { APPROVAL_COPY as COPY } from './approval-copy.ts'
import { shortOfCredits } from './short-of-credits.ts'

/** Whether the plan can be run now, for the first time or again. */
export function canExecute(
  plan: Plan | null,
  execution: TicketExecution,
  request: TicketRequest | null,
) {
  if (!plan || !request) return false
  const { status, startedAt } = execution
  // Whoever stopped what they asked for since, or was not understood, may go on with the run before it.
  const isDropped = startedAt !== null && ['cancelled', 'uncertain'].includes(request.analysisState)
  return (
    (request.analysisState === 'ready' || isDropped) &&
    (!EXECUTION_IN_FLIGHT.includes(status) || atMetaLimit(execution))
  )
}

/** Whether the plan was paid for, so that its run goes on for what it has given back at most. */
function isPaid({ createdAt }: Plan, execution: TicketExecution) {
  const { status, startedAt, failureCode, creditsHeld, creditsReturned, videos } = execution
  if (atMetaLimit(execution)) return true
  // One that failed goes on with what it holds, or has made. Any other is charged anew.
  const hasMade = videos?.some(({ state }) => state === 'made')
  if (status === 'failed' && !creditsHeld && !(hasMade && creditsReturned)) return false
  const hasBegun = startedAt !== null && Date.parse(startedAt) >= Date.parse(createdAt)
  return hasBegun && failureCode !== 'not_enough_credits'
}

/** What starting the plan costs now. */
export const creditsToRun = (plan: Plan, execution: TicketExecution) =>
  isPaid(plan, execution)
    ? (execution.creditsReturned ?? 0)
    : planCredits(planCost(plan), creditsAdapter.get().cost)

/** Starts a run that the credits cover. Throws when the server refuses. */
export async function executePlan(
  { id, title, execution }: TicketSnapshot['ticket'],
  plan: Plan,
): Promise<'accepted' | 'short_of_credits'> {
  if (usePlivan.getState().snapshots[id]?.ticket.archivedAt) {
    // Whoever has put the chat away meanwhile wants nothing made, and knows why.
    throw new DOMException('The chat was archived', 'AbortError')
  }
  const cost = creditsToRun(plan, execution)
  if ((await startRun(id)) === 'short_of_credits') return 'short_of_credits'
  ranTaskPlan(id, plan.id, plan.requestId)
  void creditsAdapter.get().spend(cost, title)
  toast.success(COPY.started)
  return 'accepted'
}

/** Offers to buy credits when they do not cover the plan. */
export async function isShortOfCredits(plan: Plan, execution: TicketExecution) {
  const needed = () => creditsToRun(plan, execution)
  return needed() > 0 && (await shortOfCredits(needed))
}

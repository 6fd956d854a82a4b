import {
  atMetaLimit,
  EXECUTION_IN_FLIGHT,
  type TicketExecution,
} from '@plivan/contract/records/execution.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { TicketRequest } from '@plivan/contract/records/request.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { ranTaskPlan } from '../../work/record/task-changes.ts'
import { startRun } from '../../work/start/start-run.ts'
import { planCost, planCredits } from '../model/plans/plan-cost.ts'
import { APPROVAL_COPY as COPY } from './approval-copy.ts'
import { shortOfCredits } from './short-of-credits.ts'

/** Whether the plan can be run now, for the first time or again. */
export const canExecute = (
  plan: Plan | null,
  execution: TicketExecution,
  request: TicketRequest | null,
) =>
  plan !== null &&
  request?.analysisState === 'ready' &&
  (!EXECUTION_IN_FLIGHT.includes(execution.status) || atMetaLimit(execution))

/** Whether a run of the plan was paid for, so that it goes on without a new charge. */
export function isPaidRun(execution: TicketExecution, { createdAt }: Plan) {
  const { startedAt, creditsReturned, failureCode } = execution
  if (atMetaLimit(execution)) return true
  const hasBegun = startedAt !== null && Date.parse(startedAt) >= Date.parse(createdAt)
  return hasBegun && !creditsReturned && failureCode !== 'not_enough_credits'
}

/** What starting the plan costs now. */
export const creditsToRun = (plan: Plan, execution: TicketExecution) =>
  isPaidRun(execution, plan) ? 0 : planCredits(planCost(plan), creditsAdapter.get().cost)

/** Starts the run. Throws when the server refuses. */
export async function executePlan(
  { id, title, execution }: TicketSnapshot['ticket'],
  plan: Plan,
): Promise<'accepted' | 'short_of_credits'> {
  if (await isShortOfCredits(plan, execution)) return 'short_of_credits'
  const cost = creditsToRun(plan, execution)
  const { failureCode, creditsNeeded } = (await startRun(id)).ticket.execution
  if (failureCode === 'not_enough_credits') {
    toast(COPY.notEnough(creditsNeeded ?? cost))
    return 'short_of_credits'
  }
  ranTaskPlan(id, plan.id, plan.requestId)
  void creditsAdapter.get().spend(cost, title)
  toast.success(COPY.started)
  return 'accepted'
}

/** Offers to buy credits when they do not cover the plan. */
async function isShortOfCredits(plan: Plan, execution: TicketExecution) {
  const needed = () => creditsToRun(plan, execution)
  return needed() > 0 && (await shortOfCredits(needed))
}

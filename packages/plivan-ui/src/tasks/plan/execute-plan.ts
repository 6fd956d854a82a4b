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
import { recordPlanRun } from '../../work/record/task-changes.ts'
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
  // If a later request was cancelled or not understood, the previous run may be continued.
  const isDropped = startedAt !== null && ['cancelled', 'uncertain'].includes(request.analysisState)
  return (
    (request.analysisState === 'ready' || isDropped) &&
    (!EXECUTION_IN_FLIGHT.includes(status) || atMetaLimit(execution))
  )
}

/**
 * Whether the plan is already paid for. Continuing its run then costs only the credits that were
 * returned.
 */
function isPaid({ createdAt }: Plan, execution: TicketExecution) {
  const { status, startedAt, failureCode, creditsHeld, creditsReturned, videos } = execution
  if (atMetaLimit(execution)) return true
  // A failed run only counts as paid if it still holds credits, or if it has made a video and
  // returned credits for the others.
  const hasMade = videos?.some(({ state }) => state === 'made')
  if (status === 'failed' && !creditsHeld && !(hasMade && creditsReturned)) return false
  const hasBegun = startedAt !== null && Date.parse(startedAt) >= Date.parse(createdAt)
  return hasBegun && failureCode !== 'not_enough_credits'
}

/** The credits that starting the plan costs now. */
export const creditsToRun = (plan: Plan, execution: TicketExecution) =>
  isPaid(plan, execution)
    ? (execution.creditsReturned ?? 0)
    : planCredits(planCost(plan), creditsAdapter.get().cost)

/** Starts the run, unless the credits do not cover it. Throws if the server refuses. */
export async function executePlan(
  { id, title, execution }: TicketSnapshot['ticket'],
  plan: Plan,
): Promise<'accepted' | 'short_of_credits'> {
  if (usePlivan.getState().snapshots[id]?.ticket.archivedAt) {
    // The operator has archived the chat, so nothing should be made. An abort error shows no
    // message.
    throw new DOMException('The chat was archived', 'AbortError')
  }
  const cost = creditsToRun(plan, execution)
  if ((await startRun(id)) === 'short_of_credits') return 'short_of_credits'
  recordPlanRun(id, plan.id, plan.requestId)
  void creditsAdapter.get().spend(cost, title)
  toast.success(COPY.started)
  return 'accepted'
}

/** Returns whether the credits are too few for the plan, and if so offers to buy more. */
export async function isShortOfCredits(plan: Plan, execution: TicketExecution) {
  const needed = () => creditsToRun(plan, execution)
  return needed() > 0 && (await shortOfCredits(needed))
}

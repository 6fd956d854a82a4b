import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { isAbortError } from '../../core/errors/abort.ts'
import { errorMessage, isNotFound } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { latestRequest } from '../../core/store/ticket-needs.ts'
import { allowSpending } from '../../settings/entry/spend-approval.ts'
import { taskEvents } from '../../work/reading/chat-events.ts'
import { approveTaskPlan, unapproveTaskPlan } from '../../work/record/task-changes.ts'
import { sendPaid } from '../../work/start/send-paid.ts'
import { latestApprovedPlan } from '../model/plans/plan-kind.ts'
import { canExecute, creditsToRun, executePlan, isShortOfCredits } from './execute-plan.ts'
import { hasPlanAsShown } from './plan-as-shown.ts'

/** Approvals and runs, one at a time for each chat. */
const presses = createOneAtATime()
export const usePlanPressed = presses.useIsRunning

/** The error that the bar shows if the press did not start a run. Null if there is none. */
type Failure = string | null

/** An aborted request, such as after signing out, has no message to show. */
const failureOf = (error: unknown): Failure => (isAbortError(error) ? null : errorMessage(error))

/** Approves the plan and starts its run. With `always`, later plans need no approval. */
export const approveAndRun = (ticketId: string, plan: Plan, always = false) =>
  press(ticketId, plan, 'task_approve_run', async (snapshot) => {
    const report = taskEvents(ticketId)
    const credits = creditsToRun(plan, snapshot.ticket.execution)
    const told = (outcome: string) =>
      report('task_plan_approved_and_run', {
        plan_credits: credits,
        spends_credits: credits > 0,
        outcome,
      })
    try {
      if (always) await allowSpending()
      // Check the credits before approving: an approved plan no longer counts as waiting, so the
      // operator could overlook it.
      if (await isShortOfCredits(plan, snapshot.ticket.execution)) {
        told('short_of_credits')
        return null
      }
    } catch (error) {
      return failureOf(error)
    }
    try {
      await approve(ticketId, plan)
    } catch (error) {
      told('approve_refused')
      return failureOf(error)
    }
    try {
      // Some servers start the run with the approval.
      const isRunning = isInFlight(usePlivan.getState().snapshots[ticketId])
      const outcome = isRunning ? 'accepted' : await executePlan(snapshot.ticket, plan)
      told(outcome === 'accepted' ? 'ran' : outcome)
      return null
    } catch (error) {
      told('execute_refused')
      return failureOf(error)
    }
  })

/** Runs an approved plan, for the first time or again. `button` names the pressed button. */
export const runPlan = (ticketId: string, plan: Plan, button: string) =>
  press(ticketId, plan, 'task_execute', async (snapshot) => {
    const report = taskEvents(ticketId)
    const pressed = { button, plan_credits: creditsToRun(plan, snapshot.ticket.execution) }
    try {
      const isShort = await isShortOfCredits(plan, snapshot.ticket.execution)
      const outcome = isShort ? 'short_of_credits' : await executePlan(snapshot.ticket, plan)
      report('task_execute_pressed', { ...pressed, outcome })
      return null
    } catch (error) {
      report('task_execute_pressed', { ...pressed, outcome: 'refused' })
      return failureOf(error)
    }
  })

async function press(
  ticketId: string,
  plan: Plan,
  entryPoint: string,
  action: (snapshot: TicketSnapshot) => Promise<Failure>,
): Promise<Failure> {
  const result = await presses.run(ticketId, async () => {
    if (!(await hasPlanAsShown(ticketId))) return null
    const snapshot = usePlivan.getState().snapshots[ticketId]
    if (!snapshot) return null
    const { ticket, requests } = snapshot
    if (!canExecute(plan, ticket.execution, latestRequest(requests))) return null
    return lockHolds('make', entryPoint) ? null : action(snapshot)
  })
  return typeof result === 'string' ? result : null
}

const isInFlight = (snapshot: TicketSnapshot | undefined) =>
  snapshot !== undefined && EXECUTION_IN_FLIGHT.includes(snapshot.ticket.execution.status)

/** Approves the plan. The chat shows this immediately, and reverts it if the server refuses. */
async function approve(ticketId: string, { id, requestId }: Plan) {
  approveTaskPlan(ticketId, id, requestId)
  try {
    await sendPaid(
      ticketId,
      () => api.tickets.approvePlan(ticketId),
      ({ plans }) => latestApprovedPlan(plans)?.id === id,
    )
  } catch (error) {
    // An older server has no separate approval, only runs.
    if (isNotFound(error)) return
    unapproveTaskPlan(ticketId, id)
    throw error
  }
}

import type { Plan } from '@plivan/contract/records/plan.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { postponeTaskPlan } from '../../work/record/shared-task.ts'

const presses = createOneAtATime()
export const usePutOffPressed = presses.useIsRunning

/** Postpones the decision on the plan. */
export const putOffPlan = (ticketId: string, plan: Plan) => setLater(ticketId, plan.id)
export const laterUndo = (ticketId: string) => setLater(ticketId, null)

const setLater = (ticketId: string, planId: string | null) =>
  presses.run(ticketId, async () => {
    const { later, laterUndo: undo } = api.tickets
    try {
      usePlivan.getState().setSnapshot(await (planId === null ? undo(ticketId) : later(ticketId)))
      // The chat already follows the ticket's `laterAt`, so a failure here does not matter.
      await postponeTaskPlan(ticketId, planId).catch(() => {})
    } catch (error) {
      showFailure(error, 'ticket_later')
    }
  })

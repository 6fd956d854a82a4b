import { z } from 'zod'
import { expectLivePlan } from '../../billing/live-plan.ts'
import type { ServiceModule } from '../../module.ts'
import { notNow } from '../life/turn.ts'
import { freshPlan } from '../ticket-file.ts'
import type { TicketOffice } from '../ticket-office.ts'

const VideosSchema = z.object({ videos: z.array(z.int().min(1)).min(1) })

/** Routes that approve plans and start, stop and repeat runs. */
export function runRoutes({ service, act }: TicketOffice): ServiceModule['routes'] {
  const { now } = service

  /**
   * Refuses the call if a product has changed since the plan, so that the operator does not pay for
   * an outdated film. The new plan is stored anyway.
   */
  function expectPresentPlan(call: Parameters<typeof act>[0]) {
    let isNew = false
    act(call, (desk, { id }) => {
      isNew = desk.planWithChanges(id)
    })
    if (isNew) notNow('Your product has changed since. Look at the new plan first.')
  }

  return {
    // An approval does not start the run. The pages call "execute" after it.
    'POST /api/tickets/:id/plan/approve'(call) {
      expectPresentPlan(call)
      return act(call, (desk, { id }) =>
        desk.happen(id, { do: 'approve', userId: call.account.id }),
      )
    },
    'POST /api/tickets/:id/execute'(call) {
      expectPresentPlan(call)
      return act(call, (desk, { id }) => {
        expectLivePlan(call.organization, now())
        desk.run(id)
      })
    },
    'POST /api/tickets/:id/make-again': (call) =>
      act(call, (desk, { id }) => {
        expectLivePlan(call.organization, now())
        desk.makeAgain(id, call.body(VideosSchema).videos)
      }),
    'POST /api/tickets/:id/pause': (call) => act(call, (desk, { id }) => desk.stop(id)),
    'POST /api/tickets/:id/dequeue': (call) => act(call, (desk, { id }) => desk.dequeue(id)),

    'POST /api/tickets/:id/dismiss': (call) =>
      act(call, (desk, file) => {
        const { execution } = file
        if (execution.status !== 'failed') return notNow('Only a failed run can be put away.')
        const dismissed = { ...execution, dismissedAt: desk.at() }
        const news = [{ type: 'execution.queue_moved' as const, message: 'Put away' }]
        desk.keep({ file: { ...file, execution: dismissed }, news })
        desk.giveBack(file.id)
      }),
    'POST /api/tickets/:id/later': (call) =>
      act(call, (desk, file) => {
        if (!freshPlan(file)) return notNow('There is no plan to put off.')
        const news = [{ type: 'ticket.reordered' as const, message: 'Put off' }]
        desk.keep({ file: { ...file, laterAt: desk.at() }, news })
      }),
    'POST /api/tickets/:id/later/undo': (call) =>
      act(call, (desk, file) => {
        const news = [{ type: 'ticket.reordered' as const, message: 'Back from later' }]
        desk.keep({ file: { ...file, laterAt: null }, news })
      }),
  }
}

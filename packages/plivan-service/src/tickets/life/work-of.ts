import type { Plan } from '@plivan/contract/records/plan.ts'
import { type Work, workOf } from '../asked-work.ts'
import type { TicketFile } from '../ticket-file.ts'

/** The work of each job in the plan. */
export const workOfPlan = ({ planSteps }: Pick<Plan, 'planSteps'>) =>
  planSteps.flatMap(({ cost, args }) => (cost === 'paid' ? (workOf(args) ?? []) : []))

/** The work of a ticket's own run, or undefined when it only reads figures. */
export const workOfRun = ({ plans }: TicketFile): Work | undefined => {
  const plan = plans.at(-1)
  return plan && workOfPlan(plan)[0]
}

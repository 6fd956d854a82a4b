import type { Plan } from '@plivan/contract/records/plan.ts'
import { type Work, workOf } from '../asked-work.ts'
import { planOfRun, type TicketFile } from '../ticket-file.ts'

/** The work of each job in the plan. */
export const workOfPlan = ({ planSteps }: Pick<Plan, 'planSteps'>) =>
  planSteps.flatMap(({ cost, args }) => (cost === 'paid' ? (workOf(args) ?? []) : []))

/** The work of a ticket's own run, or undefined when it only reads figures. */
export const workOfRun = (file: TicketFile): Work | undefined => {
  const plan = planOfRun(file)
  return plan && workOfPlan(plan)[0]
}

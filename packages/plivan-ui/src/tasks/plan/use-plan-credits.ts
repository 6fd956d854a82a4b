import type { Plan } from '@plivan/contract/records/plan.ts'
import { creditLine } from '../../account/entry/credit-costs.ts'
import { useCredits } from '../../account/entry/credits.ts'
import { planCost, planCredits } from '../model/plans/plan-cost.ts'

/** The cost of a plan at current prices, and the credits left after it. */
export function usePlanCredits(plan: Pick<Plan, 'planSteps'>) {
  const { cost, balance } = useCredits()
  const amount = planCredits(planCost(plan), cost)
  const { after, short } = creditLine(amount, balance)
  return { amount, after, short }
}

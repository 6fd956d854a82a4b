import type { Plan } from '@plivan/contract/records/plan.ts'
import { listOf } from '../../work/results/json-fields.ts'
import { planCost } from '../model/plans/plan-cost.ts'
import { PLAN_COPY as COPY } from './plan-copy.ts'

/** How much a step makes, such as "3 videos", or null. */
export function stepKindTag(
  { planSteps, steps }: Pick<Plan, 'planSteps' | 'steps'>,
  place: number,
) {
  const args = planSteps.length === steps.length ? planSteps[place]?.args : undefined
  if (args?.media !== 'video' && args?.media !== 'image') return null
  const { count, products } = args
  const each = typeof count === 'number' && count >= 1 ? Math.floor(count) : 1
  return COPY.tag[args.media](each * Math.max(listOf(products).length, 1))
}

const READS_NUMBERS = /insight|metric|figure|report/i

/** Whether the plan only reads the ads' figures, which costs nothing. */
export const planReadsNumbersFree = (plan: Pick<Plan, 'planSteps'>, kind: string | null) =>
  !planCost(plan).spends &&
  (READS_NUMBERS.test(kind ?? '') || plan.planSteps.some(({ skill }) => READS_NUMBERS.test(skill)))

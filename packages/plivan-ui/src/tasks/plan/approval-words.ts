import type { Plan } from '@plivan/contract/records/plan.ts'
import { countIn, planCost, planCostWhat } from '../model/plans/plan-cost.ts'
import { APPROVAL_COPY as COPY } from './approval-copy.ts'
import { planProductNames } from './plan-subjects.ts'

/** "Make 3 videos of the Hearth candle" */
export function approvalSentence(plan: Pick<Plan, 'planSteps'>) {
  const what = planCostWhat(planCost(plan))
  if (!what) return COPY.run
  const names = planProductNames(plan)
  const [name = ''] = names
  return COPY.makes(what, names.length > 1 ? COPY.products(names.length) : withArticle(name))
}

const withArticle = (name: string) =>
  /^(?:the|your|our|my|a|an)\b|^$/i.test(name) ? name : `the ${name}`

/**
 * Whether the run pauses for a review of the key frames. Runs that make videos do, unless the
 * operator has turned off such questions.
 */
export const planFramesFirst = (plan: Pick<Plan, 'planSteps'>, asks: boolean | null) =>
  asks !== false && countIn(planCost(plan).parts, 'video') > 0

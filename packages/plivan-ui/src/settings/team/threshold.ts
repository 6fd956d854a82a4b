import { APPROVAL_BUDGET_THRESHOLD_MAX } from '@plivan/contract/records/approval.ts'
import { typedAmount } from '../../lib/typed-amount.ts'
import { POLICY_COPY } from './team-copy.ts'

/** What the raise of a budget may be when the rule is first switched on. */
export const DEFAULT_BUDGET_THRESHOLD = 20

/** The typed amount, or null when it is none or too large. */
export function parseThreshold(text: string) {
  const amount = typedAmount(text)
  return amount !== undefined && amount <= APPROVAL_BUDGET_THRESHOLD_MAX ? amount : null
}

/** What is wrong with a typed amount, or null. An empty field is no mistake. */
export function thresholdError(text: string, max: string) {
  if (!text.trim() || parseThreshold(text) !== null) return null
  return typedAmount(text) === undefined
    ? POLICY_COPY.budget.notANumber
    : POLICY_COPY.budget.tooLarge(max)
}

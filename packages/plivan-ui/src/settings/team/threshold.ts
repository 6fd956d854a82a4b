import { unitsForADollar } from '@plivan/contract/dollar-worth.ts'
import { APPROVAL_BUDGET_THRESHOLD_MAX } from '@plivan/contract/records/approval.ts'
import { typedAmount } from '../../lib/typed-amount.ts'
import { POLICY_COPY } from './team-copy.ts'

const USUAL_DOLLARS = 20

/** The largest budget raise without an approval when the rule is first switched on. */
export const defaultThreshold = (currency = '') =>
  Math.min(USUAL_DOLLARS * (unitsForADollar(currency) ?? 1), APPROVAL_BUDGET_THRESHOLD_MAX)

/** The typed amount. Null if it is not a number or too large. */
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

import { APPROVAL_BUDGET_THRESHOLD_MAX } from '@plivan/contract/records/approval.ts'
import { POLICY_COPY } from './team-copy.ts'

/** What the raise of a budget may be when the rule is first switched on. */
export const DEFAULT_BUDGET_THRESHOLD = 20

/** "$1,200.50", "€ 20" or "20". */
const AMOUNT = /^[$€£]?\s*((?:\d+|\d{1,3}(?:,\d{3})+)(?:\.\d{1,2})?)$/

/** The typed amount, or null when it is none or too large. */
export function parseThreshold(text: string) {
  const amount = amountIn(text)
  return amount !== null && amount <= APPROVAL_BUDGET_THRESHOLD_MAX ? amount : null
}

/** What is wrong with a typed amount, or null. An empty field is no mistake. */
export function thresholdError(text: string, max: string) {
  if (!text.trim() || parseThreshold(text) !== null) return null
  return amountIn(text) === null ? POLICY_COPY.budget.notANumber : POLICY_COPY.budget.tooLarge(max)
}

function amountIn(text: string) {
  const digits = AMOUNT.exec(text.trim())?.[1]
  return digits === undefined ? null : Number(digits.replaceAll(',', ''))
}

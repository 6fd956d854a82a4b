import { unitsForADollar } from '@plivan/contract/dollar-worth.ts'
import { APPROVAL_BUDGET_THRESHOLD_MAX } from '@plivan/contract/records/approval.ts'
import { inCurrency } from '../../lib/affixes.ts'
import { num } from '../../lib/figures.ts'
import { typedAmount } from '../../lib/typed-amount.ts'
import { POLICY_COPY } from './team-copy.ts'

const USUAL_DOLLARS = 20

const worth = (dollars: number, currency = '') => dollars * (unitsForADollar(currency) ?? 1)

/** The default for the largest budget increase that needs no approval. */
export const defaultThreshold = (currency?: string) => worth(USUAL_DOLLARS, currency)

export const highestThreshold = (currency?: string) =>
  worth(APPROVAL_BUDGET_THRESHOLD_MAX, currency)

/** Parses the typed amount. Returns null if it is not a number or too large. */
export function parseThreshold(text: string, currency?: string) {
  const amount = typedAmount(text)
  return amount !== undefined && amount <= highestThreshold(currency) ? amount : null
}

/** The error message for a typed amount, or null. An empty field is valid. */
export function thresholdError(text: string, currency?: string) {
  if (!text.trim() || parseThreshold(text, currency) !== null) return null
  return typedAmount(text) === undefined
    ? POLICY_COPY.budget.notANumber
    : POLICY_COPY.budget.tooLarge(inCurrency(num(highestThreshold(currency)), currency))
}

import { inCurrency } from '../../lib/affixes.ts'
import { typedAmount } from '../../lib/typed-amount.ts'
import { FORMS_COPY } from '../forms/forms-copy.ts'
import { amountError } from '../operations/budget-steps.ts'
import type { AdView } from '../state/campaigns-data.ts'
import { costOf } from './totals.ts'

/** Returns the typed daily amount, or undefined if it is not a valid budget. */
export const parseBudget = (text: string) =>
  budgetError(text) === undefined ? typedAmount(text) : undefined

export function budgetError(text: string, currency?: string) {
  const amount = typedAmount(text)
  return amount === undefined ? FORMS_COPY.budget.notAnAmount : amountError(amount, currency)
}

/** Formats the weekly cost of a daily budget. */
export const weeklyOf = (dailyBudget: number, currency?: string) =>
  inCurrency(Math.round(dailyBudget * 7).toLocaleString('en-US'), currency)

/** Returns the ad with the lowest cost per purchase. */
export function cheapestPurchase(ads: readonly AdView[]) {
  const sold = ads.flatMap(({ name, totals }) => {
    const cost = costOf(totals)
    return cost === null ? [] : [{ name, cost }]
  })
  return sold.toSorted((a, b) => a.cost - b.cost)[0]
}

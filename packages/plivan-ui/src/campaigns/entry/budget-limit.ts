import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { roundToPayable } from '../../lib/figures.ts'
import { dollarWorth } from './dollar-worth.ts'
import { heldTree } from './meta-tree.ts'

/** A higher daily budget is treated as a typing error. */
const MAX_DOLLARS = 10_000
const DEFAULT_DOLLARS = 10

/**
 * The highest daily budget in the account's currency. There is no limit if the exchange rate is
 * unknown.
 */
export const dailyBudgetMax = (tree: MetaTree | undefined = heldTree()) =>
  tree ? MAX_DOLLARS * (dollarWorth(tree) ?? Infinity) : MAX_DOLLARS

/**
 * The suggested daily budget for a new campaign or ad set. Undefined until the account's currency is
 * known, or if the currency's exchange rate is unknown.
 */
export function defaultBudget(currency: string | undefined) {
  const dollar = currency ? dollarWorth({ currency }) : undefined
  return dollar && roundToPayable(DEFAULT_DOLLARS * dollar, currency)
}

import { currencyMatches } from '@plivan/contract/currencies.ts'
import { type BudgetOrder, readBudgetOrder } from '@plivan/contract/reading/budget-order.ts'
import { currencyCode } from '../../lib/affixes.ts'

/** Reads a request for a new budget. The campaign's name has been removed from `rest`. */
export const budgetOrderIn = (rest: string) => readBudgetOrder(rest.replace(/\?\s*$/, ''), [])

/**
 * Whether every word of an order was understood and its currency is the ad account's. An unread
 * word, such as "never", "week" or "if", may reverse its meaning.
 */
export const isClearOrder = ({ unread, signs }: BudgetOrder<never>, currency?: string) =>
  unread.length === 0 && signs.every((sign) => currencyMatches(currencyCode(currency), sign))

import { canBeIn } from '@plivan/contract/currencies.ts'
import { type BudgetOrder, readBudgetOrder } from '@plivan/contract/reading/budget-order.ts'
import { currencyCode } from '../../lib/affixes.ts'

/** Reads an order for another budget, whose campaign is left out of it. */
export const orderFor = (rest: string) => readBudgetOrder(rest.replace(/\?\s*$/, ''), [])

/**
 * Whether an order was understood to its last word, and is in the money of the ad account. Any other word,
 * such as "never", "week" or "if", may turn its meaning round.
 */
export const isPlain = ({ unread, signs }: BudgetOrder<never>, currency?: string) =>
  unread.length === 0 && signs.every((sign) => canBeIn(currencyCode(currency), sign))

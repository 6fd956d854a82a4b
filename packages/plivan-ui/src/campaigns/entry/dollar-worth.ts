import { unitsForADollar } from '@plivan/contract/dollar-worth.ts'
import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'

/** The value of a typical order in dollars. */
export const USUAL_ORDER = 56

/** How many units of the account's currency equal about one dollar, or undefined if unknown. */
export const dollarWorth = ({ currency }: Pick<MetaTree, 'currency'>) => unitsForADollar(currency)

/** With at least this many orders, only the shop's own average counts. */
export const ENOUGH_ORDERS = 10

/** Returns the number of orders from an account's ads, and their average value. */
export function ordersOf({ ads }: Pick<MetaTree, 'ads'>) {
  const sumOf = (field: 'purchases' | 'purchaseValue') =>
    ads.reduce((sum, { metrics }) => sum + metrics[field], 0)
  const orders = sumOf('purchases')
  return { orders, average: orders > 0 ? sumOf('purchaseValue') / orders : 0 }
}

/**
 * Estimates the value of an order in the account's currency. With few orders, the estimate leans
 * towards a typical order, or towards `price` if that is higher. `price` is what the shop's
 * products cost, in dollars.
 */
export function orderWorth(account: Pick<MetaTree, 'ads' | 'currency'>, price = 0) {
  const dollar = dollarWorth(account)
  if (dollar === undefined) return undefined
  const { orders, average } = ordersOf(account)
  const share = average > 0 ? Math.min(1, orders / ENOUGH_ORDERS) : 0
  return Math.max(USUAL_ORDER, price) * dollar * (1 - share) + average * share
}

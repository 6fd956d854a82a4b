import { unitsForADollar } from '@plivan/contract/dollar-worth.ts'
import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'

/** What a usual shop's customers pay for an order, in dollars. */
export const USUAL_ORDER = 56

/** How many units of its money an account needs for what costs others a dollar, if that is known. */
export const dollarWorth = ({ currency }: Pick<MetaTree, 'currency'>) => unitsForADollar(currency)

/** So many orders tell what a shop's orders come to. */
export const ENOUGH_ORDERS = 10

/** How many orders an account's ads have brought, and what one comes to on average. */
export function ordersOf({ ads }: Pick<MetaTree, 'ads'>) {
  const sumOf = (field: 'purchases' | 'purchaseValue') =>
    ads.reduce((sum, { metrics }) => sum + metrics[field], 0)
  const orders = sumOf('purchases')
  return { orders, average: orders > 0 ? sumOf('purchaseValue') / orders : 0 }
}

/**
 * What an order is taken to come to. The fewer there are, the more a usual one counts, or what the shop's
 * products cost if that is more: `price`, in dollars.
 */
export function orderWorth(account: Pick<MetaTree, 'ads' | 'currency'>, price = 0) {
  const dollar = dollarWorth(account)
  if (dollar === undefined) return undefined
  const { orders, average } = ordersOf(account)
  const share = average > 0 ? Math.min(1, orders / ENOUGH_ORDERS) : 0
  return Math.max(USUAL_ORDER, price) * dollar * (1 - share) + average * share
}

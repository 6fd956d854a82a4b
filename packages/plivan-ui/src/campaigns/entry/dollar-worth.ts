import { unitsForADollar } from '@plivan/contract/dollar-worth.ts'
import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'

/** What a usual shop's customers pay for an order, in dollars. */
export const USUAL_ORDER = 56

/** How many units of its money an account needs for what costs others a dollar, if that is known. */
export const dollarWorth = ({ currency }: Pick<MetaTree, 'currency'>) => unitsForADollar(currency)

/** So many orders tell what a shop's orders come to. */
const ENOUGH_ORDERS = 10

/** What an order comes to. The fewer there are, the more a usual one counts. */
export function orderWorth({ ads, currency }: Pick<MetaTree, 'ads' | 'currency'>) {
  const dollar = dollarWorth({ currency })
  const sumOf = (field: 'purchases' | 'purchaseValue') =>
    ads.reduce((sum, { metrics }) => sum + metrics[field], 0)
  const [orders, sales] = [sumOf('purchases'), sumOf('purchaseValue')]
  const share = sales > 0 ? Math.min(1, orders / ENOUGH_ORDERS) : 0
  if (share === 1) return sales / orders
  return dollar && USUAL_ORDER * dollar * (1 - share) + (share && (sales / orders) * share)
}

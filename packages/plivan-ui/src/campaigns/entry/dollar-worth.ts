import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'

type Account = Pick<MetaTree, 'ads' | 'currency'>

/** What a usual shop's customers pay for an order, in dollars. */
export const USUAL_ORDER = 56

/** Of these a unit is worth about as much as a dollar. */
const LIKE_DOLLARS = new Set(['USD', 'EUR', 'GBP', 'CHF', 'CAD', 'AUD', 'NZD', 'SGD'])

/** What an order comes to, or undefined before the first one. */
export function averageOrder({ ads }: Pick<Account, 'ads'>) {
  const sumOf = (field: 'purchases' | 'purchaseValue') =>
    ads.reduce((sum, { metrics }) => sum + metrics[field], 0)
  const [orders, sales] = [sumOf('purchases'), sumOf('purchaseValue')]
  return orders > 0 && sales > 0 ? sales / orders : undefined
}

/**
 * How many units of its money an account needs for what costs others a dollar. Undefined while
 * nothing tells: in other money only the shop's orders do.
 */
export function dollarWorth(account: Account) {
  if (LIKE_DOLLARS.has(account.currency)) return 1
  const order = averageOrder(account)
  return order && Number((order / USUAL_ORDER).toPrecision(2))
}

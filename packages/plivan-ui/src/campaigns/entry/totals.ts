import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'

/** What ads cost and earned. Rates are calculated from these sums and never added up themselves. */
export interface Totals {
  ads: number
  spend: number
  /** Counted by the shop, or by Meta if the shop has no count. */
  orders: number
  sales: number
  metaOrders: number
  metaSales: number
  carts: number
  impressions: number
  clicks: number
}

const NONE: Totals = {
  ads: 0,
  spend: 0,
  orders: 0,
  sales: 0,
  metaOrders: 0,
  metaSales: 0,
  carts: 0,
  impressions: 0,
  clicks: 0,
}

export function totalsOfMetrics(metrics: MetaMetrics, ads: number): Totals {
  const { spend, addToCarts, impressions, clicks } = metrics
  const metaOrders = metrics.metaPurchases ?? metrics.purchases
  const metaSales = metrics.metaPurchaseValue ?? metrics.purchaseValue
  return {
    ads,
    spend,
    orders: metrics.firstPartyPurchases ?? metaOrders,
    sales: metrics.firstPartyPurchaseValue ?? metaSales,
    metaOrders,
    metaSales,
    carts: addToCarts,
    impressions,
    clicks,
  }
}

export const sumTotals = (all: readonly Totals[]) =>
  all.reduce(
    (sum, one) => ({
      ads: sum.ads + one.ads,
      spend: sum.spend + one.spend,
      orders: sum.orders + one.orders,
      sales: sum.sales + one.sales,
      metaOrders: sum.metaOrders + one.metaOrders,
      metaSales: sum.metaSales + one.metaSales,
      carts: sum.carts + one.carts,
      impressions: sum.impressions + one.impressions,
      clicks: sum.clicks + one.clicks,
    }),
    NONE,
  )

/** The cost per order, or null without orders. */
export const costOf = ({ spend, orders }: Totals) => (orders > 0 ? spend / orders : null)

/** The return on ad spend according to Meta, or null if nothing was spent. */
export const returnOf = ({ spend, metaSales }: Totals) => (spend > 0 ? metaSales / spend : null)

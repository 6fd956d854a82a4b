import type { MetaMetrics, MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { totalsOfMetrics } from '../entry/totals.ts'

/** Adds today's figures to a range that ends yesterday. */
export const withToday = (before: MetaTree, today: MetaTree): MetaTree => ({
  ...today,
  campaigns: joined(before.campaigns, today.campaigns),
  adsets: joined(before.adsets, today.adsets),
  ads: joined(before.ads, today.ads),
})

interface Listing {
  id: string
  metrics: MetaMetrics
}

/** A server may leave out campaigns and ads without figures in the requested range. */
function joined<Row extends Listing>(before: readonly Row[], today: readonly Row[]) {
  const ofToday = new Map(today.map((row) => [row.id, row]))
  const known = new Set(before.map(({ id }) => id))
  return [
    ...before.map((row) => {
      const now = ofToday.get(row.id)
      return now ? { ...now, metrics: sumOf(row.metrics, now.metrics) } : row
    }),
    ...today.filter(({ id }) => !known.has(id)),
  ]
}

/** Leaves out rates, which are calculated from the sums where they are shown. */
const sumOf = (a: MetaMetrics, b: MetaMetrics): MetaMetrics => ({
  spend: a.spend + b.spend,
  impressions: a.impressions + b.impressions,
  // Reach counts people and cannot be added up: most people reached today were reached before.
  reach: Math.max(a.reach, b.reach),
  clicks: a.clicks + b.clicks,
  linkClicks: a.linkClicks + b.linkClicks,
  purchases: a.purchases + b.purchases,
  purchaseValue: a.purchaseValue + b.purchaseValue,
  addToCarts: a.addToCarts + b.addToCarts,
  metaPurchases: (a.metaPurchases ?? a.purchases) + (b.metaPurchases ?? b.purchases),
  metaPurchaseValue:
    (a.metaPurchaseValue ?? a.purchaseValue) + (b.metaPurchaseValue ?? b.purchaseValue),
  ...((a.firstPartyPurchases ?? b.firstPartyPurchases) != null && {
    firstPartyPurchases: shopOf(a).orders + shopOf(b).orders,
    firstPartyPurchaseValue: shopOf(a).sales + shopOf(b).sales,
  }),
})

/** Uses Meta's count for days without a count by the shop. */
const shopOf = (metrics: MetaMetrics) => totalsOfMetrics(metrics, 1)

import type { MetaMetricsSchema } from '@plivan/contract/records/meta-tree.ts'
import type { z } from 'zod'

/** The figures that come from the ad itself and can be added up. */
export const AD_FIGURES = [
  'spend',
  'impressions',
  'reach',
  'clicks',
  'linkClicks',
  'addToCarts',
  'purchases',
  'purchaseValue',
] as const

/** All figures are whole numbers, with money in cents. */
export const FIGURES = [...AD_FIGURES, 'shopOrders', 'shopSales'] as const

export type Figure = (typeof FIGURES)[number]
export type Tally = Record<Figure, number>

export const emptyTally = (): Tally => ({
  spend: 0,
  impressions: 0,
  reach: 0,
  clicks: 0,
  linkClicks: 0,
  addToCarts: 0,
  purchases: 0,
  purchaseValue: 0,
  shopOrders: 0,
  shopSales: 0,
})

export function addTally(sum: Tally | undefined, tally: Tally) {
  if (sum) for (const figure of FIGURES) sum[figure] += tally[figure]
}

/**
 * Returns the figures for part of an hour. Counts are rounded down, because there are no fractions
 * of a purchase.
 */
export function partOf(hour: Tally, share: number): Tally {
  const part = emptyTally()
  for (const figure of FIGURES) part[figure] = Math.floor(hour[figure] * share)
  const worth = (value: number, bought: number, all: number) =>
    all > 0 ? Math.round((value * bought) / all) : 0
  return {
    ...part,
    purchaseValue: worth(hour.purchaseValue, part.purchases, hour.purchases),
    shopSales: worth(hour.shopSales, part.shopOrders, hour.shopOrders),
  }
}

export type Metrics = z.input<typeof MetaMetricsSchema>

/**
 * Converts the figures to the format of the contract. The shop's own orders are included if the
 * shop is connected.
 */
export function metricsOf(tally: Tally, withShopOrders: boolean): Metrics {
  const { impressions, reach, clicks, linkClicks, addToCarts, purchases } = tally
  const spend = tally.spend / 100
  const purchaseValue = tally.purchaseValue / 100
  return {
    spend,
    impressions,
    reach,
    clicks,
    linkClicks,
    addToCarts,
    purchases,
    purchaseValue,
    cpm: ratio(spend * 1000, impressions),
    ctr: ratio(clicks * 100, impressions),
    roas: ratio(purchaseValue, spend),
    frequency: ratio(impressions, reach),
    costPerPurchase: ratio(spend, purchases),
    ...(withShopOrders && {
      firstPartyPurchases: tally.shopOrders,
      firstPartyPurchaseValue: tally.shopSales / 100,
    }),
  }
}

const ratio = (part: number, whole: number) =>
  whole > 0 ? Math.round((100 * part) / whole) / 100 : null

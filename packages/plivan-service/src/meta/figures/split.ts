import { emptyTally, type Figure, FIGURES, type Tally } from './tally.ts'

/** Splits a whole number by weights into whole numbers with the same sum. */
function splitWhole(whole: number, weights: number[]) {
  const all = weights.reduce((sum, weight) => sum + weight, 0)
  if (all === 0) return weights.map(() => 0)
  const exact = weights.map((weight) => (whole * weight) / all)
  const parts = exact.map(Math.floor)
  const missing = whole - parts.reduce((sum, part) => sum + part, 0)
  // The parts that lost most to rounding get the rest.
  const byRemainder = [...exact.keys()].sort(
    (a, b) => remainderAt(b, exact, parts) - remainderAt(a, exact, parts),
  )
  for (const at of byRemainder.slice(0, missing)) parts[at] = (parts[at] ?? 0) + 1
  return parts
}

const remainderAt = (at: number, exact: number[], parts: number[]) =>
  (exact[at] ?? 0) - (parts[at] ?? 0)

export interface Segment {
  /** How often the ads are shown to this group, and how willing the group is to buy. */
  weight: number
  buys: number
}

/**
 * Splits figures between groups of people. Each figure is split in proportion to the one that it is
 * a part of, such as clicks in proportion to impressions.
 */
export function splitTally(tally: Tally, segments: Segment[]): Tally[] {
  const weights = segments.map(({ weight }) => weight)
  const impressions = splitWhole(tally.impressions, weights)
  const clicks = splitWhole(tally.clicks, impressions)
  const linkClicks = splitWhole(tally.linkClicks, clicks)
  const addToCarts = splitWhole(
    tally.addToCarts,
    linkClicks.map((count, at) => count * (segments[at]?.buys ?? 1)),
  )
  const purchases = splitWhole(tally.purchases, addToCarts)
  const shopOrders = splitWhole(tally.shopOrders, addToCarts)
  const split: Record<Figure, number[]> = {
    spend: splitWhole(tally.spend, weights),
    impressions,
    reach: splitWhole(tally.reach, impressions),
    clicks,
    linkClicks,
    addToCarts,
    purchases,
    purchaseValue: splitWhole(tally.purchaseValue, purchases),
    shopOrders,
    shopSales: splitWhole(tally.shopSales, shopOrders),
  }
  return segments.map((_, at) => {
    const part = emptyTally()
    for (const figure of FIGURES) part[figure] = split[figure][at] ?? 0
    return part
  })
}

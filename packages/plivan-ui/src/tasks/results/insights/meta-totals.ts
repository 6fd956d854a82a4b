import type { MetaAdRow } from './meta-ads.ts'

type Figures = Pick<MetaAdRow, 'metrics'>

export function costPerOrder({ metrics }: Figures) {
  const { cost_per_purchase: cost, spend, purchases } = metrics
  return cost ?? ratio(spend, purchases)
}

/** The key figures of all ads together. A figure is null if it is not known. */
export function metaTotals(rows: readonly Figures[]) {
  const spend = sumOf(rows, 'spend')
  const orders = sumOf(rows, 'purchases')
  return { spend, orders, costPerOrder: ratio(spend, orders), clickRate: clickRate(rows) }
}

/** In percent. */
function clickRate(rows: readonly Figures[]) {
  const counted = rows.filter(
    ({ metrics }) => metrics.clicks != null && metrics.impressions != null,
  )
  const share = ratio(sumOf(counted, 'clicks'), sumOf(counted, 'impressions'))
  return share === null ? weightedRate(rows) : share * 100
}

/**
 * The average of the ads' click rates, weighted by what each ad spent. Used when the clicks are not
 * known.
 */
function weightedRate(rows: readonly Figures[]) {
  const weighted = rows.flatMap(({ metrics: { ctr, spend } }) =>
    ctr != null && spend != null && spend > 0 ? { ctr, spend } : [],
  )
  const clicks = weighted.reduce((sum, { ctr, spend }) => sum + ctr * spend, 0)
  return ratio(
    clicks,
    weighted.reduce((sum, { spend }) => sum + spend, 0),
  )
}

/** Null when no ad has the figure. */
function sumOf(rows: readonly Figures[], name: string) {
  const values = rows.flatMap(({ metrics }) => metrics[name] ?? [])
  return values.length > 0 ? values.reduce((sum, value) => sum + value, 0) : null
}

const ratio = (part: number | null | undefined, whole: number | null | undefined) =>
  part != null && whole != null && whole > 0 ? part / whole : null

import type { MetaOverview } from '@plivan/contract/records/insights.ts'
import { EMPTY_METRICS } from '../figures/empty-insights.ts'
import {
  formatHomeMetric,
  type HomeMetric,
  homeDeltaOf,
  homeValueOf,
} from '../home/home-measures.ts'

export type HomeOverview = ReturnType<typeof realHomeOverview>

/** The sales through Meta, as the seller's Home shows them. */
export function realHomeOverview({ totals, previous, currency }: MetaOverview) {
  const hasSold = Boolean(previous?.purchaseValue)
  const figure = (metric: HomeMetric) => {
    const delta = homeDeltaOf(
      metric,
      homeValueOf(metric, totals ?? EMPTY_METRICS),
      homeValueOf(metric, previous ?? EMPTY_METRICS),
    )
    return { metric, value: formatHomeMetric(metric, delta.cur, currency ?? 'USD'), delta }
  }
  const [sales, spend, roas, cost] = [
    figure('sales'),
    figure('spend'),
    figure('roas'),
    figure('cpo'),
  ]
  return {
    sales: sales.value,
    // A week without sales offers nothing to compare with.
    salesDelta: hasSold ? sales.delta : null,
    stats: [
      // Spending more or less is neither good nor bad here.
      { ...spend, delta: { ...spend.delta, trend: '' as const } },
      { ...roas, delta: { ...roas.delta, text: roas.delta.text.replace('×', '') } },
      cost,
    ],
  }
}

import { costOf, type Totals } from '../entry/totals.ts'
import type { AdView } from '../state/campaigns-data.ts'
import type { Thresholds } from '../state/campaigns-state.ts'

/** What an ad's purchases cost, against the lines of the shop. Null between them. */
export type CostTone = 'good' | 'bad' | null

export function costTone(totals: Totals, thresholds: Thresholds | null): CostTone {
  if (!thresholds) return null
  // An ad that spent more without a single sale is as dear as one that sold too little.
  const cost = costOf(totals) ?? totals.spend
  if (cost > thresholds.leaker) return 'bad'
  return totals.orders > 0 && cost < thresholds.winner ? 'good' : null
}

/** Running ads first, then by what they spent. */
export const adsInOrder = (ads: readonly AdView[]) =>
  ads.toSorted((a, b) => Number(b.isOn) - Number(a.isOn) || b.totals.spend - a.totals.spend)

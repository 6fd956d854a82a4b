import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { sumTotals, totalsOfMetrics } from '../entry/totals.ts'
import type { AdView, CampaignsData } from '../state/campaigns-data.ts'
import { adCostTone } from './ad-rows.ts'

export interface Review {
  /** Paused ads that sold well while they ran. */
  turnOn: readonly AdView[]
  /** True while more ads may follow, because the figures of earlier months are still loading. */
  isReading: boolean
  /** Running ads that cost too much. */
  pause: readonly AdView[]
  /** The total number of ads in the two lists. */
  toActOn: number
  leakSpend: number
}

/**
 * For a paused ad, `data` may cover only a few days, which are not conclusive. The ad must
 * therefore also have sold well in `past`, which covers a longer range and is null until it has
 * been read.
 */
export function reviewOf(data: CampaignsData, past?: MetaTree | null): Review {
  const { ads, adSets } = data
  // Pausing an ad that Meta does not deliver would save nothing.
  const delivering = new Set(adSets.flatMap(({ id, delivers }) => (delivers ? [id] : [])))
  const dearestFirst = ads.toSorted((a, b) => b.totals.spend - a.totals.spend)
  const pause = dearestFirst.filter(
    (ad) => ad.isOn && delivering.has(ad.adsetId) && adCostTone(ad, data) === 'bad',
  )
  const soldWell = (ad: AdView) => adCostTone(ad, data) === 'good'
  const wereGood = dearestFirst.filter((ad) => !ad.isOn && !ad.isGone && soldWell(ad))
  const turnOn = past === null ? [] : wereGood.filter((ad) => soldWell(withPast(ad, past)))
  return {
    turnOn,
    isReading: past === null && wereGood.length > 0,
    pause,
    toActOn: turnOn.length + pause.length,
    leakSpend: sumTotals(pause.map(({ totals }) => totals)).spend,
  }
}

function withPast(ad: AdView, past: MetaTree | undefined): AdView {
  const metrics = past?.ads.find(({ id }) => id === ad.id)?.metrics
  // `past` ends yesterday, so it may lack an ad that was created today.
  const isLonger = metrics && metrics.spend > ad.totals.spend
  return isLonger ? { ...ad, totals: totalsOfMetrics(metrics, 1) } : ad
}

import { sumTotals } from '../entry/totals.ts'
import type { AdView, CampaignsData } from '../state/campaigns-data.ts'
import { adCostTone } from './ad-rows.ts'

export interface Review {
  /** Paused ads that sold well while they ran. */
  turnOn: readonly AdView[]
  /** Running ads that cost too much. */
  pause: readonly AdView[]
  /** How many ads both lists hold. */
  toActOn: number
  leakSpend: number
}

export function reviewOf(data: CampaignsData): Review {
  const { ads, adSets } = data
  // Pausing an ad that is not delivered would save nothing.
  const delivering = new Set(adSets.flatMap(({ id, delivers }) => (delivers ? [id] : [])))
  const dearestFirst = ads.toSorted((a, b) => b.totals.spend - a.totals.spend)
  const pause = dearestFirst.filter(
    (ad) => ad.isOn && delivering.has(ad.adsetId) && adCostTone(ad, data) === 'bad',
  )
  const turnOn = dearestFirst.filter(
    (ad) => !ad.isOn && !ad.isGone && adCostTone(ad, data) === 'good',
  )
  return {
    turnOn,
    pause,
    toActOn: turnOn.length + pause.length,
    leakSpend: sumTotals(pause.map(({ totals }) => totals)).spend,
  }
}

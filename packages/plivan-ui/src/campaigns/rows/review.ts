import { sumTotals } from '../entry/totals.ts'
import type { AdView, CampaignsData } from '../state/campaigns-data.ts'
import { costTone } from './ad-rows.ts'

export interface Review {
  /** Paused ads that sold well while they ran. */
  turnOn: readonly AdView[]
  /** Running ads that cost too much. */
  pause: readonly AdView[]
  /** How many ads both lists hold. */
  toActOn: number
  leakSpend: number
}

export function reviewOf({ ads, adSets, thresholds }: CampaignsData): Review {
  // Pausing an ad that is not delivered would save nothing.
  const delivering = new Set(adSets.flatMap(({ id, delivers }) => (delivers ? [id] : [])))
  const dearestFirst = ads.toSorted((a, b) => b.totals.spend - a.totals.spend)
  const pause = dearestFirst.filter(
    ({ isOn, adsetId, totals }) =>
      isOn && delivering.has(adsetId) && costTone(totals, thresholds) === 'bad',
  )
  const turnOn = dearestFirst.filter(
    ({ isOn, totals }) => !isOn && costTone(totals, thresholds) === 'good',
  )
  return {
    turnOn,
    pause,
    toActOn: turnOn.length + pause.length,
    leakSpend: sumTotals(pause.map(({ totals }) => totals)).spend,
  }
}

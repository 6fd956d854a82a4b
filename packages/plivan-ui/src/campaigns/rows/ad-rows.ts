import { DAY } from '../../lib/times.ts'
import { CAMPAIGNS_COPY } from '../campaigns-copy.ts'
import { isForSales } from '../entry/is-for-sales.ts'
import { costOf, type Totals } from '../entry/totals.ts'
import type { AdView, CampaignsData } from '../state/campaigns-data.ts'
import type { Thresholds } from '../state/campaigns-state.ts'
import { dayWords } from './words.ts'

const COPY = CAMPAIGNS_COPY.adSet

/** What an ad's purchases cost, against the lines of the shop. Null between them. */
export type CostTone = 'good' | 'bad' | null

export function costTone(totals: Totals, thresholds: Thresholds | null): CostTone {
  if (!thresholds) return null
  const { spend, orders, metaOrders, sales, metaSales } = totals
  // An ad that spent more without a single sale is as dear as one that sold too little. The shop may
  // have matched fewer orders to it than Meta.
  if (spend / Math.max(orders, metaOrders, 1) > thresholds.leaker) return 'bad'
  // The shop's lines are for an order of usual size. An ad for something small may lose money below
  // them. Where purchases are counted without their worth, only the lines can tell.
  const worth = Math.max(sales, metaSales)
  if (worth > 0 && worth < spend) return null
  const cost = costOf(totals)
  return cost !== null && cost < thresholds.winner ? 'good' : null
}

/** The same of an ad. One that is for something else than sales is never too expensive. */
export function adCostTone(
  { campaignId, totals }: AdView,
  { campaigns, thresholds }: CampaignsData,
): CostTone {
  const tone = costTone(totals, thresholds)
  const campaign = campaigns.find(({ id }) => id === campaignId)
  return tone === 'bad' && campaign && !isForSales(campaign) ? null : tone
}

/** The same in a table of any days. A few of them say little, so the ad's month must agree. */
export function shownCostTone(ad: AdView, data: CampaignsData) {
  const tone = adCostTone(ad, data)
  const month = data.ads.find(({ id }) => id === ad.id) ?? ad
  return month.totals.spend > ad.totals.spend && adCostTone(month, data) !== tone ? null : tone
}

/** "Since Sep 14" for a running ad; for another one since when it is paused, as far as known. */
export function lifeWords(
  { id, isOn, createdAt }: AdView,
  { ads, events }: CampaignsData,
  now: number,
) {
  if (isOn) return COPY.since(dayWords(createdAt))
  const last = events.find((event) => event.adId === id)
  if (last && !last.on) return COPY.paused(dayWords(last.at))
  const spend = ads.find((ad) => ad.id === id)?.totals.spend
  // The figures go back no further, so an older ad may have run before.
  const isNew = now - Date.parse(createdAt) < 30 * DAY
  return isNew && !last && spend === 0 ? COPY.neverOn : CAMPAIGNS_COPY.status.paused
}

/** Running ads first, then by what they spent. */
export const adRows = (ads: readonly AdView[]) =>
  ads.toSorted((a, b) => Number(b.isOn) - Number(a.isOn) || b.totals.spend - a.totals.spend)

import { DAY } from '../../lib/times.ts'
import { CAMPAIGNS_COPY } from '../campaigns-copy.ts'
import { isForSales } from '../entry/is-for-sales.ts'
import { costOf, type Totals } from '../entry/totals.ts'
import type { AdView, CampaignsData } from '../state/campaigns-data.ts'
import type { Thresholds } from '../state/campaigns-state.ts'
import { dayWords } from './words.ts'

const COPY = CAMPAIGNS_COPY.adSet

/** How the cost of an ad's purchases compares with the shop's thresholds. Null between them. */
export type CostTone = 'good' | 'bad' | null

export function costTone(totals: Totals, thresholds: Thresholds | null): CostTone {
  if (!thresholds) return null
  const { spend, orders, metaOrders, sales, metaSales } = totals
  // An ad without a sale is judged as if it had made one. Meta may count more orders for it than
  // the shop has matched.
  if (spend / Math.max(orders, metaOrders, 1) > thresholds.leaker) return 'bad'
  // The thresholds fit orders of the usual value. An ad for something cheap may stay below them and
  // still lose money. Where purchases are counted without their value, only the thresholds can
  // tell.
  const worth = Math.max(sales, metaSales)
  if (worth > 0 && worth < spend) return null
  const cost = costOf(totals)
  return cost !== null && cost < thresholds.winner ? 'good' : null
}

/** The tone of an ad. An ad whose goal is not sales is never too expensive. */
export function adCostTone(
  { campaignId, totals }: AdView,
  { campaigns, thresholds }: CampaignsData,
): CostTone {
  const tone = costTone(totals, thresholds)
  const campaign = campaigns.find(({ id }) => id === campaignId)
  return tone === 'bad' && campaign && !isForSales(campaign) ? null : tone
}

/**
 * The tone of an ad in a table that covers any range of days. A few days say little, so the ad's
 * month has to agree.
 */
export function shownCostTone(ad: AdView, data: CampaignsData) {
  const tone = adCostTone(ad, data)
  const month = data.ads.find(({ id }) => id === ad.id) ?? ad
  return month.totals.spend > ad.totals.spend && adCostTone(month, data) !== tone ? null : tone
}

/** "Since Sep 14" for a running ad; for a paused one, since when it is paused, if that is known. */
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

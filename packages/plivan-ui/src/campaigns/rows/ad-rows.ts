import { GOOD_RETURN } from '@plivan/contract/order-worth.ts'
import { isForSales } from '@plivan/contract/records/is-for-sales.ts'
import { DAY } from '../../lib/times.ts'
import { CAMPAIGNS_COPY } from '../campaigns-copy.ts'
import { costOf, type Totals } from '../entry/totals.ts'
import type { AdView, CampaignsData } from '../state/campaigns-data.ts'
import type { Thresholds } from '../state/campaigns-state.ts'
import { dayWords } from './words.ts'

const COPY = CAMPAIGNS_COPY.adSet

/** How an ad's cost per purchase compares with the shop's thresholds. Null if it lies between them. */
export type CostTone = 'good' | 'bad' | null

export function costTone(totals: Totals, thresholds: Thresholds | null): CostTone {
  if (!thresholds) return null
  const { spend, orders, metaOrders, sales, metaSales } = totals
  // An ad without a sale is judged as if it had one. Meta may count more orders for it than the
  // shop has matched.
  const isDear = spend / Math.max(orders, metaOrders, 1) > thresholds.leaker
  const worth = Math.max(sales, metaSales)
  // Purchases of an expensive product cost more, yet the ad may earn well.
  if (isDear) return worth < spend * GOOD_RETURN ? 'bad' : null
  // The thresholds suit orders of the usual value. An ad for a cheap product may stay below them
  // and still lose money. If purchases are counted without their value, only the thresholds apply.
  if (worth > 0 && worth < spend) return null
  const cost = costOf(totals)
  return cost !== null && cost < thresholds.winner ? 'good' : null
}

/**
 * Returns the tone of an ad. An ad never counts as too expensive if its goal is not sales, or if it
 * cannot be judged yet.
 */
export function adCostTone(
  { id, campaignId, totals }: AdView,
  { campaigns, thresholds, earlyAds }: CampaignsData,
): CostTone {
  const tone = costTone(totals, thresholds)
  const campaign = campaigns.find((each) => each.id === campaignId)
  const isSpared = earlyAds.has(id) || (campaign && !isForSales(campaign))
  return tone === 'bad' && isSpared ? null : tone
}

/**
 * Returns the tone of an ad in a table for any date range. A few days are not conclusive, so the
 * ad's figures for the month have to agree.
 */
export function shownCostTone(ad: AdView, data: CampaignsData) {
  const tone = adCostTone(ad, data)
  const month = data.ads.find(({ id }) => id === ad.id) ?? ad
  return month.totals.spend > ad.totals.spend && adCostTone(month, data) !== tone ? null : tone
}

/**
 * Returns "Since Sep 14" for a running ad. For a paused ad, returns the date of the pause if it is
 * known.
 */
export function lifeWords(
  { id, isOn, createdAt }: AdView,
  { ads, events }: CampaignsData,
  now: number,
) {
  if (isOn) return COPY.since(dayWords(createdAt))
  const last = events.find((event) => event.adId === id)
  if (last && !last.on) return COPY.paused(dayWords(last.at))
  const spend = ads.find((ad) => ad.id === id)?.totals.spend
  // The figures cover only 30 days, so an older ad may have run before.
  const isNew = now - Date.parse(createdAt) < 30 * DAY
  return isNew && !last && spend === 0 ? COPY.neverOn : CAMPAIGNS_COPY.status.paused
}

/** Sorts running ads first, then by spend. */
export const adRows = (ads: readonly AdView[]) =>
  ads.toSorted((a, b) => Number(b.isOn) - Number(a.isOn) || b.totals.spend - a.totals.spend)

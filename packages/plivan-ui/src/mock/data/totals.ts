import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { type AdsFilters, ALL_CAMPAIGNS } from '../../data/figures/filters.ts'
import { adSetsOfCampaign, type MockAccount } from '../campaigns/campaigns-store.ts'
import { windowRatio } from '../figures/windows.ts'
import type { MockAd, MockAdNumbers } from '../shop/ads.ts'

/** The share of Meta's purchases that each attribution setting counts. */
const COUNTED: Record<AdsFilters['attribution'], number> = { '7d': 1, '1d': 0.8, view: 0.2 }

type Counting = Pick<AdsFilters, 'range' | 'attribution'>

/** The totals of ads over a range, in the format of a real account. */
export function totalsForRange(
  ads: readonly MockAd[],
  { range, attribution }: Counting,
  now: Date,
): MetaMetrics {
  const ratio = windowRatio(range, now)
  const sum = (field: keyof MockAdNumbers) => ads.reduce((total, ad) => total + ad[field], 0)
  const part = (field: keyof MockAdNumbers, share = 1) => Math.round(sum(field) * ratio * share)
  const purchases = part('mOrders', COUNTED[attribution])
  const orders = part('orders')
  const clicks = part('clicks')
  return {
    spend: sum('spend') * ratio,
    impressions: part('impr'),
    reach: part('reach'),
    clicks,
    linkClicks: clicks,
    purchases,
    purchaseValue: purchases && (purchases * sum('mValue')) / sum('mOrders'),
    firstPartyPurchases: orders,
    firstPartyPurchaseValue: orders && (orders * sum('sales')) / sum('orders'),
    addToCarts: part('carts'),
  }
}

export const adsOfCampaign = (account: MockAccount, campaignId: string) => {
  const adSets = new Set(adSetsOfCampaign(account, campaignId).map(({ id }) => id))
  return account.ads.filter(({ adsetId }) => adSets.has(adsetId))
}

/** The totals of the campaign that the filters select, or of all campaigns. */
export const filteredTotals = (
  account: MockAccount,
  filters: Counting & Pick<AdsFilters, 'campaign'>,
  now: Date,
) =>
  totalsForRange(
    filters.campaign === ALL_CAMPAIGNS ? account.ads : adsOfCampaign(account, filters.campaign),
    filters,
    now,
  )

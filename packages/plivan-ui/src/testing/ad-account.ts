import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'

/** A short description of an ad: its spend, its sales and the value of a sale. */
export interface ShortAd {
  id: string
  on?: boolean
  spend?: number
  sales?: number
  /** The value of one sale. */
  basket?: number
  /** The number of sales that the shop itself counted. */
  shopSales?: number
  name?: string
  creative?: null
}

export interface ShortAdSet {
  id: string
  /** Null when the campaign holds the budget. */
  budget: number | null
  campaign?: string
  on?: boolean
  ads: readonly ShortAd[]
}

const metricsOf = ({ spend = 0, sales = 0, basket = 60, shopSales }: Omit<ShortAd, 'id'>) => ({
  spend,
  impressions: spend > 0 ? 1000 : 0,
  reach: 0,
  clicks: 0,
  linkClicks: 0,
  purchases: sales,
  purchaseValue: sales * basket,
  // Shows that purchases are tracked, even for an ad that sells nothing.
  addToCarts: spend > 0 ? 1 : 0,
  ...(shopSales !== undefined && {
    firstPartyPurchases: shopSales,
    firstPartyPurchaseValue: shopSales * basket,
  }),
})

const listed = (id: string, on = true) => ({
  id,
  name: `The ${id}`,
  status: on ? 'active' : 'paused',
  metrics: metricsOf({}),
})

/**
 * An ad account with these ad sets. `budgets` holds the budgets of campaigns that have their own,
 * by campaign id.
 */
export const adAccountOf = (
  adSets: readonly ShortAdSet[],
  { currency = 'USD', budgets = {} as Readonly<Record<string, number>> } = {},
): MetaTree => ({
  accountId: '1',
  currency,
  timeZone: 'UTC',
  campaigns: [...new Set(adSets.map(({ campaign = 'c' }) => campaign))].map((id) => ({
    ...listed(id),
    objective: 'OUTCOME_SALES',
    learning: false,
    dailyBudget: budgets[id] ?? null,
  })),
  adsets: adSets.map(({ id, budget, campaign = 'c', on }) => ({
    ...listed(id, on),
    campaignId: campaign,
    effectiveStatus: on === false ? 'PAUSED' : 'ACTIVE',
    dailyBudget: budget,
    targeting: {
      countries: [],
      interests: [],
      customAudiences: [],
      advantageAudience: false,
      publisherPlatforms: [],
      positions: [],
    },
  })),
  ads: adSets.flatMap(({ id: adsetId, campaign = 'c', ads }) =>
    ads.map((ad) => ({
      ...listed(ad.id, ad.on),
      name: ad.name ?? `The ${ad.id}`,
      adsetId,
      campaignId: campaign,
      creative: ad.creative === null ? null : {},
      metrics: metricsOf(ad),
    })),
  ),
})

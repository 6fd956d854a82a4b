import { advertisedProducts } from '@plivan/contract/advertised-products.ts'
import {
  earlyAds,
  medianPrice,
  minSpendToJudge,
  orderWorth,
  USUAL_ORDER,
} from '@plivan/contract/order-worth.ts'
import type { InsightsQuery } from '@plivan/contract/records/insights.ts'
import { itemsOf } from '../../library/stored-item.ts'
import { productsOf } from '../../products/stored-product.ts'
import type { Store } from '../../store/store.ts'
import { accountNow } from '../account/account-now.ts'
import { campaignGroups, shownProduct } from '../account/advertised-product.ts'
import type { AdAccount } from '../account/meta-world.ts'
import { HOUR_MS, isDelivering, isInTime } from '../account/play-account.ts'
import { clockIn } from '../figures/account-clock.ts'
import { type DayWindow, rangeOf } from '../figures/window.ts'
import type { Insights } from './insights-answer.ts'

/** The figures of one or more ad accounts for any period that a question names. */
export interface AdBooks {
  today: string
  /** How many hours of today the figures cover. */
  hours: number
  /** The figures for questions that do not name a period. */
  usual: Insights
  /**
   * The days that tell which ads to pause, unless a question names a week or more. On a few days,
   * even a good ad may sell nothing.
   */
  month: DayWindow
  /** What an ad may spend before it is judged. Home follows the same rule. */
  minSpend: number
  /**
   * Returns the ids of the ads that cannot be judged yet, because their product is expensive, and of
   * the campaigns that run no others. `asked` are the figures that a question is about. Without them,
   * the last 30 days count, as on Home and Campaigns.
   */
  early: (asked?: Pick<Insights, 'ads'>) => ReadonlySet<string>
  /** Returns the figures of a period, for all ads or for those of one campaign. */
  over: (days: DayWindow, campaignId?: string) => Insights
  /**
   * Returns the same books with all purchases up to 7 days after a click, to tell which ads pay
   * off. Shorter attribution windows leave out most purchases of a good ad.
   */
  toJudge: () => AdBooks
  /** Returns the daily budget of the campaign with this id. */
  budgetOf: (campaignId: string) => number | undefined
  /** Returns the ids of the ads that are running now, and of their campaigns. */
  runningIds: () => ReadonlySet<string>
  /** Returns the names of the advertised products, by ad id. */
  productsOfAds: () => ReadonlyMap<string, string>
}

interface Opening {
  query: InsightsQuery
  /** The accounts that the figures cover, the main one first. */
  adAccounts: [AdAccount, ...AdAccount[]]
  organizationId: string
  store: Store
  now: number
  read: (query: InsightsQuery) => Insights
}

/** Ads are judged by the purchases of this attribution window, which is the default one. */
const JUDGED_BY = 'click_7d'

export function adBooks(opening: Opening): AdBooks {
  const { query, adAccounts, organizationId, store, now, read } = opening
  const [main] = adAccounts
  const clock = clockIn(main.timeZone)
  const today = clock.dayAt(now)
  const usual = read(query)
  const month = read({ ...query, campaign: undefined, range: 'last_30d', attribution: JUDGED_BY })
  const products = productsOf(store, organizationId)
  const groups = campaignGroups(store, organizationId)
  const accounts = () => adAccounts.map((adAccount) => accountNow(store, adAccount))
  /** The ads with their age, and with what tells which product they sell. */
  function advertising() {
    const items = itemsOf(store, organizationId)
    return accounts().flatMap(({ ads, adSets }) =>
      [...ads.values()].map(({ id, adsetId, createdAt, creative }) => ({
        id,
        createdTime: createdAt,
        campaignId: adSets.get(adsetId)?.campaignId ?? '',
        creative: { link: creative.link, product: shownProduct(creative, items) },
      })),
    )
  }
  const known = usual.fetchedAt ? Date.parse(usual.fetchedAt) : now
  const books: AdBooks = {
    today,
    hours: Math.max(known - clock.startOf(today), 0) / HOUR_MS,
    usual,
    month,
    minSpend: minSpendToJudge(orderWorth(month, medianPrice(products)) ?? USUAL_ORDER),
    early(asked = month) {
      const listed = new Map(advertising().map((ad) => [ad.id, ad]))
      const range = 'last_90d_and_today'
      const past = read({ ...query, campaign: undefined, range, attribution: JUDGED_BY })
      // Ads that have not run in these days are judged by what they spent before.
      const ads = past.ads
        .filter(({ metrics }) => metrics.spend > 0)
        .map((ad) => ({ ...listed.get(ad.id), ...ad }))
      const early = earlyAds({ ...past, ads, month: asked.ads }, products, groups, now)
      const judged = ads.filter(({ id }) => !early.has(id))
      const campaigns = new Set(ads.map(({ campaignId }) => campaignId))
      for (const { campaignId } of judged) campaigns.delete(campaignId)
      return new Set([...early, ...campaigns])
    },
    over: (days, campaign = query.campaign) =>
      read({ ...query, range: rangeOf(days), ...(campaign && { campaign }) }),
    toJudge: () =>
      query.attribution === JUDGED_BY
        ? books
        : adBooks({ ...opening, query: { ...query, attribution: JUDGED_BY } }),
    budgetOf(id) {
      for (const adAccount of adAccounts) {
        const { campaigns, adSets } = accountNow(store, adAccount)
        const campaign = campaigns.get(id)
        if (!campaign) continue
        const sets = [...adSets.values()].filter(({ campaignId }) => campaignId === id)
        const inSets = sets.reduce((sum, set) => sum + (set.dailyBudget ?? 0), 0)
        return ((campaign.dailyBudget ?? inSets) / 100) * (adAccount.dollars / main.dollars)
      }
      return undefined
    },
    runningIds() {
      const running = accounts().flatMap((account) =>
        [...account.ads.values()].flatMap((ad) => {
          const campaign = account.campaigns.get(account.adSets.get(ad.adsetId)?.campaignId ?? '')
          const isRunning = campaign && isInTime(campaign, now) && isDelivering(account, ad)
          return isRunning ? [ad.id, campaign.id] : []
        }),
      )
      return new Set(running)
    },
    productsOfAds() {
      const named = advertising().flatMap((ad) => {
        const [product] = advertisedProducts(ad, products, groups)
        return product ? [[ad.id, product.name] as const] : []
      })
      return new Map(named)
    },
  }
  return books
}

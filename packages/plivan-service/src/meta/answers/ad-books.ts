import type { InsightsQuery } from '@plivan/contract/records/insights.ts'
import { productsOf } from '../../products/stored-product.ts'
import type { Store } from '../../store/store.ts'
import { accountNow } from '../account/account-now.ts'
import type { AdAccount } from '../account/meta-world.ts'
import { HOUR_MS, isDelivering } from '../account/play-account.ts'
import { clockIn } from '../figures/account-clock.ts'
import { type DayWindow, rangeOf } from '../figures/window.ts'
import type { Insights } from './insights-answer.ts'

/** The figures of an ad account, for any days that a question names. */
export interface AdBooks {
  today: string
  /** How many hours of today the figures cover. */
  hours: number
  /** The figures for questions that name no days. */
  usual: Insights
  /** The figures of these days, for all ads or for those of one campaign. */
  over: (days: DayWindow, campaignId?: string) => Insights
  /** What a campaign may spend a day. */
  budgetOf: (campaign: string) => number | undefined
  /** The ads that run now. */
  runningAds: () => ReadonlySet<string>
  /** The names of the products to which ads lead, by the ad's id. */
  productsOfAds: () => ReadonlyMap<string, string>
}

interface Opening {
  query: InsightsQuery
  adAccount: AdAccount
  organizationId: string
  store: Store
  now: number
  read: (query: InsightsQuery) => Insights
}

export function adBooks(opening: Opening): AdBooks {
  const { query, adAccount, organizationId, store, now, read } = opening
  const clock = clockIn(adAccount.timeZone)
  const today = clock.dayAt(now)
  const usual = read(query)
  const known = usual.fetchedAt ? Date.parse(usual.fetchedAt) : now
  return {
    today,
    hours: Math.max(known - clock.startOf(today), 0) / HOUR_MS,
    usual,
    over: (days, campaign = query.campaign) =>
      read({ ...query, range: rangeOf(days), ...(campaign && { campaign }) }),
    budgetOf(name) {
      const { campaigns, adSets } = accountNow(store, adAccount)
      const campaign = [...campaigns.values()].find((each) => each.name === name)
      if (!campaign) return undefined
      const sets = [...adSets.values()].filter(({ campaignId }) => campaignId === campaign.id)
      const inSets = sets.reduce((sum, set) => sum + (set.dailyBudget ?? 0), 0)
      return (campaign.dailyBudget ?? inSets) / 100
    },
    runningAds() {
      const account = accountNow(store, adAccount)
      const running = [...account.ads.values()].filter((ad) => isDelivering(account, ad))
      return new Set(running.map(({ id }) => id))
    },
    productsOfAds() {
      const products = productsOf(store, organizationId)
      const named = [...accountNow(store, adAccount).ads.values()].flatMap(({ id, creative }) => {
        const product = products.find(({ link }) => link && pageOf(link) === pageOf(creative.link))
        return product ? [[id, product.name] as const] : []
      })
      return new Map(named)
    },
  }
}

/** Removes the tracking parameters that the link of an ad may end with. */
const pageOf = (link: string) => link.replace(/[?#].*$/, '')

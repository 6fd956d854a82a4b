import type { InsightsQuery } from '@plivan/contract/records/insights.ts'
import { productsOf } from '../../products/stored-product.ts'
import type { Store } from '../../store/store.ts'
import { accountNow } from '../account/account-now.ts'
import type { AdAccount } from '../account/meta-world.ts'
import { HOUR_MS, isDelivering } from '../account/play-account.ts'
import { clockIn } from '../figures/account-clock.ts'
import { type DayWindow, rangeOf } from '../figures/window.ts'
import type { Insights } from './insights-answer.ts'

/** The figures of an ad account for any period that a question names. */
export interface AdBooks {
  today: string
  /** How many hours of today the figures cover. */
  hours: number
  /** The figures for questions that do not name a period. */
  usual: Insights
  /** Returns the figures of a period, for all ads or for those of one campaign. */
  over: (days: DayWindow, campaignId?: string) => Insights
  /** Returns a campaign's daily budget, by the campaign's name. */
  budgetOf: (campaign: string) => number | undefined
  /** Returns the ids of the ads that are running now. */
  runningAds: () => ReadonlySet<string>
  /** Returns the names of the advertised products, by ad id. */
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

/** Removes the tracking parameters from an ad's link. */
const pageOf = (link: string) => link.replace(/[?#].*$/, '')

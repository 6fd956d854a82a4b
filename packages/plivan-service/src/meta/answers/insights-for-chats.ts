import { type InsightsQuery, META_ALL_ACCOUNTS } from '@plivan/contract/records/insights.ts'
import type { Service } from '../../module.ts'
import { accountNow } from '../account/account-now.ts'
import { hasLostAccess } from '../connection/meta-link.ts'
import { clockIn } from '../figures/account-clock.ts'
import { adBooks } from './ad-books.ts'
import { adPageUrl } from './ad-pages.ts'
import { askedAccounts, askedBooks } from './asked-books.ts'
import { insightsAnswer } from './insights-answer.ts'

const QUERY: InsightsQuery = {
  range: 'last_30d',
  attribution: 'click_7d',
  compare: 'period',
  account: META_ALL_ACCOUNTS,
}

/** Returns the campaigns that an organisation can ask about in its chats. */
export function campaignsForChats({ store }: Service, organizationId: string) {
  const link = store.get('metaLinks', organizationId)
  const adAccounts = link ? askedAccounts(link, QUERY.account) : []
  return adAccounts.flatMap((adAccount) => [...accountNow(store, adAccount).campaigns.values()])
}

export type ChatInsights = NonNullable<ReturnType<typeof insightsForChats>>

/**
 * Returns the figures of an organisation's ads until `at`, for answers in its chats. They cover 30
 * days, unless a question names another period. Null if Meta is not connected or the access has
 * ended.
 */
export function insightsForChats(service: Service, organizationId: string, at: string) {
  const { store } = service
  const link = store.get('metaLinks', organizationId)
  const now = Date.parse(at)
  if (!link || hasLostAccess(link, now)) return null
  const adAccounts = askedAccounts(link, QUERY.account)
  const clock = clockIn(adAccounts[0].timeZone)
  return {
    ...adBooks({
      query: QUERY,
      adAccounts,
      organizationId,
      store,
      now,
      read(query) {
        const books = askedBooks({ store, now: () => now }, link, query)
        return insightsAnswer({ query, books, clock, withShopOrders: false, now })
      },
    }),
    pageOf: (adId: string) => adPageUrl(service, adId),
  }
}

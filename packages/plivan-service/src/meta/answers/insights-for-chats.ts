import type { InsightsQuery } from '@plivan/contract/records/insights.ts'
import type { Service } from '../../module.ts'
import { accountNow, changesOf } from '../account/account-now.ts'
import { adAccountOf, hasLostAccess } from '../connection/meta-link.ts'
import { openBooks } from '../figures/account-books.ts'
import { clockIn } from '../figures/account-clock.ts'
import { adBooks } from './ad-books.ts'
import { adPageUrl } from './ad-pages.ts'
import { insightsAnswer } from './insights-answer.ts'

const QUERY: InsightsQuery = { range: 'last_30d', attribution: 'click_7d', compare: 'period' }

/** Returns the campaigns that an organisation can ask about in its chats. */
export function campaignsForChats({ store }: Service, organizationId: string) {
  const link = store.get('metaLinks', organizationId)
  return link ? [...accountNow(store, adAccountOf(link)).campaigns.values()] : []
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
  const adAccount = adAccountOf(link)
  const { attribution } = QUERY
  const changes = changesOf(store, adAccount)
  const booksOf = (campaignId?: string) =>
    openBooks({ adAccount, changes, until: now, attribution, campaignId })
  const all = booksOf()
  const clock = clockIn(adAccount.timeZone)
  return {
    ...adBooks({
      query: QUERY,
      adAccount,
      organizationId,
      store,
      now,
      read(query) {
        const books = query.campaign ? booksOf(query.campaign) : all
        return insightsAnswer({ query, books: [books], clock, withShopOrders: false, now })
      },
    }),
    pageOf: (adId: string) => adPageUrl(service, adId),
  }
}

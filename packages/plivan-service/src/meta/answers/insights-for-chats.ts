import type { InsightsQuery } from '@plivan/contract/records/insights.ts'
import type { Service } from '../../module.ts'
import { changesOf } from '../account/account-now.ts'
import { adAccountOf, isRefused } from '../connection/meta-link.ts'
import { openBooks } from '../figures/account-books.ts'
import { clockIn } from '../figures/account-clock.ts'
import { adBooks } from './ad-books.ts'
import { adPageUrl } from './ad-pages.ts'
import { insightsAnswer } from './insights-answer.ts'

const QUERY: InsightsQuery = { range: 'last_30d', attribution: 'click_7d', compare: 'period' }

export type ChatInsights = NonNullable<ReturnType<typeof insightsForChats>>

/**
 * The figures of an organisation's ads until `at`, as its chats answer with them: of 30 days, unless a
 * question names others. Null while Meta cannot be read.
 */
export function insightsForChats(service: Service, organizationId: string, at: string) {
  const { store } = service
  const link = store.get('metaLinks', organizationId)
  const now = Date.parse(at)
  if (!link || isRefused(link, now)) return null
  const adAccount = adAccountOf(link)
  const { attribution } = QUERY
  const books = openBooks({
    adAccount,
    changes: changesOf(store, adAccount),
    until: now,
    attribution,
  })
  const clock = clockIn(adAccount.timeZone)
  return {
    ...adBooks({
      query: QUERY,
      adAccount,
      organizationId,
      store,
      now,
      read: (query) => insightsAnswer({ query, books: [books], clock, withShopOrders: false, now }),
    }),
    pageOf: (adId: string) => adPageUrl(service, adId),
  }
}

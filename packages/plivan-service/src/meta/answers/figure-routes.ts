import { setTimeout as delay } from 'node:timers/promises'
import {
  type InsightsQuery,
  type InsightsReply,
  type MetaOverviewSchema,
} from '@plivan/contract/records/insights.ts'
import type { MetaAccount } from '@plivan/contract/records/meta-account.ts'
import { z } from 'zod'
import { connectionsOf } from '../../connections/shop-connections.ts'
import { itemsOf } from '../../library/stored-item.ts'
import type { Call, Service, ServiceModule } from '../../module.ts'
import { changesOf } from '../account/account-now.ts'
import { shownProduct } from '../account/advertised-product.ts'
import { playAccount } from '../account/play-account.ts'
import { expectLink } from '../connection/access.ts'
import { adAccountOf, hasLostAccess } from '../connection/meta-link.ts'
import { spanOf } from '../figures/account-books.ts'
import { clockIn } from '../figures/account-clock.ts'
import { RANGE, windowsOf } from '../figures/window.ts'
import { adBooks } from './ad-books.ts'
import { adPageUrl } from './ad-pages.ts'
import { answerQuestion, noteOnChart, questionsAbout } from './answer-question.ts'
import { askedAccounts, askedBooks } from './asked-books.ts'
import { summaryOf } from './figures-in-words.ts'
import { insightsAnswer } from './insights-answer.ts'
import { treeAnswer } from './tree-answer.ts'

// Allows longer ranges than the pages request, so that tests can add up a whole year.
const RangeSchema = z.string().regex(RANGE, 'There are no figures for this range.')
const TreeQuerySchema = z.object({ range: RangeSchema, attribution: z.string() })
const InsightsQuerySchema = TreeQuerySchema.extend({
  compare: z.enum(['period', 'week']),
  campaign: z.string().optional(),
  account: z.string().optional(),
})
const QuestionSchema = InsightsQuerySchema.extend({
  question: z.string().trim().min(1),
  priorQuestion: z.string().optional(),
  priorAnswer: z.string().optional(),
})

/** The delay before an answer, to simulate a real assistant. */
const THINKING_MS = 2000

/** The default period of the start page and the assistant. */
export const LAST_WEEK = { range: 'last_7d', attribution: 'click_7d', compare: 'period' } as const

/** The routes that return the figures of an ad account. */
export function figureRoutes(service: Service): ServiceModule['routes'] {
  const { store, now } = service
  const insights = (call: Call, query: InsightsQuery) => insightsFor(service, call, query)

  return {
    'GET /api/meta/campaigns'(call) {
      const query = call.query(TreeQuerySchema)
      const [books] = askedBooks(service, expectLink(service, call), query)
      const clock = clockIn(books.adAccount.timeZone)
      const items = itemsOf(store, call.organization.id)
      return treeAnswer({
        books,
        span: spanOf(windowsOf(query.range, 'period', clock, now()), clock),
        withShopOrders: connectionsOf(store, call.organization.id).shopify,
        pageOf: (adId) => adPageUrl(service, adId),
        productIn: (creative) => shownProduct(creative, items),
      })
    },
    'GET /api/meta/insights': (call) => insights(call, call.query(InsightsQuerySchema)),
    'GET /api/meta/summary'(call) {
      const books = adBooksFor(service, call, call.query(InsightsQuerySchema))
      return { text: summaryOf(books.usual, books.toJudge().usual, books) }
    },
    'GET /api/meta/questions': (call) => ({
      questions: questionsAbout(adBooksFor(service, call, call.query(InsightsQuerySchema))),
    }),
    async 'POST /api/meta/ask'(call): Promise<InsightsReply> {
      const { campaign, ...asked } = call.body(QuestionSchema)
      const books = adBooksFor(service, call, { ...asked, campaign })
      const chosen = answerQuestion(asked, books)
      // A question may be about another campaign than the open one.
      const isElsewhere = campaign !== undefined && chosen.read.unread.length > 0
      const told = isElsewhere ? answerQuestion(asked, adBooksFor(service, call, asked)) : chosen
      await delay(THINKING_MS)
      return { text: told.text + noteOnChart(told, books), bullets: told.bullets }
    },

    'GET /api/meta/overview'(call): z.input<typeof MetaOverviewSchema> {
      const { account } = call.query(z.object({ account: z.string().optional() }))
      const link = store.get('metaLinks', call.organization.id)
      if (!link || hasLostAccess(link, now())) return { state: 'not_connected' }
      const { accountId, currency, totals, previous } = insights(call, { ...LAST_WEEK, account })
      return { state: 'ready', accountId, currency, totals, previous }
    },
    'GET /api/meta/account'(call): MetaAccount {
      const { id, currency, ...adAccount } = adAccountOf(expectLink(service, call))
      const changes = changesOf(store, { id, currency, ...adAccount })
      const { spentCents, spendCap } = playAccount(changes, now())
      return {
        accountId: id,
        currency,
        amountSpent: Math.round(spentCents) / 100,
        spendCap: spendCap === null ? null : spendCap / 100,
      }
    },
  }
}

/** Returns the figures that a member requests. */
function insightsFor(service: Service, call: Call, query: InsightsQuery) {
  const books = askedBooks(service, expectLink(service, call), query)
  const clock = clockIn(books[0].adAccount.timeZone)
  const withShopOrders = connectionsOf(service.store, call.organization.id).shopify
  return insightsAnswer({ query, books, clock, withShopOrders, now: service.now() })
}

/** Opens the figures for any period that a question names. */
export const adBooksFor = (service: Service, call: Call, query: InsightsQuery) =>
  adBooks({
    query,
    adAccounts: askedAccounts(expectLink(service, call), query.account),
    organizationId: call.organization.id,
    store: service.store,
    now: service.now(),
    read: (asked) => insightsFor(service, call, asked),
  })

import { minSpendToJudge, orderWorth } from '@plivan/contract/order-worth.ts'
import { NUMBER_QUESTIONS } from '@plivan/contract/questions.ts'
import type { Insights } from '@plivan/contract/records/insights.ts'
import { expect, test } from 'vitest'
import { startTestService } from '../../testing/test-service.ts'
import { metaCalls } from '../testing/meta-calls.ts'
import { campaign, openShop, type OwnShop } from '../testing/own-shop.ts'
import { moneyIn } from './figures-in-words.ts'

/** This day is a Thursday. */
const NOW = Date.parse('2026-12-24T15:10:00Z')

const SHOPS: Record<string, OwnShop | undefined> = {
  'the demo shop': undefined,
  'sales fell, in crowns': {
    currency: 'DKK',
    campaigns: [
      campaign('Mugs', { budget: 400, cost: 20 }),
      campaign('Ended', { budget: 400, cost: 10, pausedSince: 3 }),
    ],
  },
  'sales rose, in yen': {
    currency: 'JPY',
    campaigns: [
      campaign('Mugs', { budget: 9000, cost: 20 }),
      campaign('Begun', { budget: 9000, cost: 10, since: 4 }),
      campaign('Lost', { budget: 9000, cost: 9000 }),
    ],
  },
  // There are so many buyers that chance makes no visible difference between days.
  'sales stay the same': {
    currency: 'ILS',
    campaigns: [campaign('Mugs', { budget: 9200, cost: 1, clicks: 5 })],
  },
  'odd names': {
    currency: 'EUR',
    campaigns: [
      campaign('“2 for 1”, last week', { budget: 60, cost: 10 }),
      campaign('קיץ 2026, 20%', { budget: 60, cost: 12 }),
      campaign('Sales', { budget: 60, cost: 14 }),
    ],
  },
  'no ads': { currency: 'SEK', campaigns: [] },
}

interface Figures {
  week: Insights
  month: Insights
}

/** What each answer must contain, from the figures that the pages show too. */
const TOLD: Record<
  Exclude<keyof typeof NUMBER_QUESTIONS, 'whySalesFell'>,
  (figures: Figures) => string[]
> = {
  whyWeek: ({ week }) => changeOf(week),
  changes: ({ month }) => changeOf(month),
  salesLastWeek({ month: { byDay, currency } }) {
    const week = byDay.filter(({ at }) => at >= '2026-12-14' && at <= '2026-12-20')
    return [moneyIn(currency)(week.reduce((sum, { metrics }) => sum + metrics.purchaseValue, 0))]
  },
  spendAndSales: ({ month: { totals, currency } }) =>
    [totals.spend, totals.purchaseValue].map(moneyIn(currency)),
  purchases: ({ month }) => [`**${month.totals.purchases.toLocaleString('en-US')} purchase`],
  bestCampaign: ({ month }) => bestOf(month.campaigns),
  bestAds: ({ month }) => bestOf(month.ads),
  adsToPause({ month }) {
    const from = minSpendToJudge(orderWorth(month) ?? 0)
    const judged = month.ads.filter(({ metrics }) => metrics.spend > from)
    const losing = judged.filter(({ metrics }) => metrics.purchaseValue < metrics.spend)
    if (losing.length > 0) return losing.map(({ name }) => `**${name}**`)
    return [judged.length > 0 ? 'brought in more than it cost' : 'too little to judge']
  },
  buyers({ month: { byAgeGender, currency } }) {
    const most = Math.max(0, ...byAgeGender.map(({ metrics }) => metrics.purchaseValue))
    return [most > 0 ? moneyIn(currency)(most) : 'sold nothing']
  },
  bestProduct: ({ month }) => [month.totals.purchases > 0 ? '** brought **' : 'None of the videos'],
}

function changeOf({ totals, previous, currency }: Insights) {
  const [now, before] = [totals.purchaseValue, previous.purchaseValue]
  const percent = Math.round((100 * (now - before)) / before)
  const difference =
    percent === 0 ? 'about the same' : `${Math.abs(percent)}% ${percent > 0 ? 'more' : 'less'}`
  return [...[now, before].map(moneyIn(currency)), before > 0 ? difference : '']
}

function bestOf(rows: Insights['ads'] | Insights['campaigns']) {
  const [best] = [...rows].toSorted(
    ({ metrics: a }, { metrics: b }) => b.purchases - a.purchases || a.spend - b.spend,
  )
  return [
    best
      ? `**${best.name}** brought **${best.metrics.purchases.toLocaleString('en-US')} `
      : 'No ads ran',
  ]
}

const { whySalesFell, ...questions } = NUMBER_QUESTIONS

test.each(Object.entries(SHOPS))('questions about numbers are answered: %s', async (_, shop) => {
  const { insights, send } = await openShop(NOW, shop)
  const [today, yesterday, week, month] = await Promise.all([
    insights({ range: 'today', compare: 'week' }),
    insights({ range: 'yesterday', compare: 'week' }),
    insights({ range: 'last_7d' }),
    insights({ range: 'last_30d' }),
  ])
  const keys = Object.keys(questions) as (keyof typeof questions)[]
  const asked = [
    [whySalesFell(37, 'yesterday', 'Wednesday'), changeOf(yesterday)],
    [whySalesFell(37, 'today so far', 'Thursday'), changeOf(today)],
    ...keys.map((key) => [questions[key], TOLD[key]({ week, month })] as const),
  ] as const
  await Promise.all(
    asked.map(async ([question, told]) => {
      const query = { range: 'last_30d', attribution: 'click_7d', compare: 'period' }
      const { text, bullets } = await send('POST', '/api/meta/ask', { ...query, question })
      const answer = [text, ...bullets].join('\n')
      for (const part of told) expect.soft(answer, question).toContain(part)
    }),
  )
})

test.each([
  ['account-paying', { kind: 'numbers' }],
  ['account-looking', { actions: [{ kind: 'connect_meta' }] }],
])('the assistant answers them too: %s', async (account, card) => {
  const { send } = metaCalls(await startTestService(), account)
  const asked = [whySalesFell(37, 'yesterday', 'Wednesday'), ...Object.values(questions)]
  await Promise.all(
    asked.map(async (message) => {
      const answer = await send('POST', '/api/assistant/ask', { message })
      expect({ message, ...answer }).toMatchObject({ message, card })
    }),
  )
})

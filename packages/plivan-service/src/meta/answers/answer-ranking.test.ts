import type { Insights } from '@plivan/contract/records/insights.ts'
import { expect, test } from 'vitest'
import { campaign, openShop } from '../testing/own-shop.ts'
import { moneyIn } from './figures-in-words.ts'

/** Twenty minutes after the start of a month. */
const NOW = new Date(2026, 9, 1, 0, 20).getTime()
const CAMPAIGNS = [
  campaign('Chairs', { budget: 400, cost: 30 }),
  campaign('Tables', { budget: 900, cost: 10 }),
  campaign('Nobody buys', { budget: 400, cost: 900_000 }),
]

const sold = ({ metrics }: Insights['byDay'][number]) => metrics.purchaseValue
const money = moneyIn('DKK')

test('the best and the worst are picked from everything that was asked about, and nothing else', async () => {
  const { insights, send } = await openShop(NOW, { currency: 'DKK', campaigns: CAMPAIGNS })
  const month = await insights({ range: 'last_30d' })
  const chairs = month.campaigns.find(({ name }) => name === 'Chairs')
  const ofChairs = await insights({ range: 'last_30d', campaign: chairs?.id ?? '' })
  const best = money(Math.max(...ofChairs.byDay.map(sold)))
  const worst = money(Math.min(...month.byDay.slice(-3).map(sold)))
  const answers = [
    [
      'Which campaign sold the least?',
      `**Nobody buys** brought in **${money(0)}**, the least of all`,
    ],
    ['Which ad of Chairs sold best?', `**Chairs, ad** brought **${chairs?.metrics.purchases} `],
    [
      'What was the best day of Chairs?',
      `brought in **${best}**, the most of all days in **Chairs**`,
    ],
    ['Is Chairs our best campaign?', '**Tables** brought'],
    // Today has only just begun, so it is not ranked.
    ['What was our worst day since Monday?', `brought in **${worst}**, the least of all full days`],
    ['What was our worst day last week?', 'the least of all days from'],
    ['What was our worst day this month?', 'There is no other day to compare it with.'],
    ['Why did the cost per purchase of Nobody buys go up yesterday?', 'There was nothing to count'],
  ] as const
  await Promise.all(
    answers.map(async ([question, told]) => {
      const asked = { range: 'last_30d', attribution: 'click_7d', compare: 'period', question }
      const { text } = await send('POST', '/api/meta/ask', asked)
      expect.soft(text, question).toContain(told)
    }),
  )
})

test('if no other ad has spent enough to compare, the answer says so', async () => {
  const { send } = await openShop(NOW, {
    currency: 'USD',
    campaigns: [
      campaign('Chairs', { budget: 100, cost: 10 }),
      campaign('Tables', { budget: 20, cost: 10 }),
    ],
  })
  const question = 'Which ad was the worst yesterday?'
  const asked = { range: 'last_30d', attribution: 'click_7d', compare: 'period', question }
  const { text } = await send('POST', '/api/meta/ask', asked)
  expect(text).toMatch(/^\*\*Chairs, ad\*\* .+ No other ad has spent enough to compare it with\./)
})

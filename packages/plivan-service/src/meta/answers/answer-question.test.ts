import { expect, test } from 'vitest'
import { startTestService } from '../../testing/test-service.ts'
import { addDays } from '../figures/account-clock.ts'
import { metaCalls } from '../testing/meta-calls.ts'
import { openShop } from '../testing/own-shop.ts'
import { moneyIn } from './figures-in-words.ts'

const QUERY = { range: 'last_30d', attribution: 'click_7d', compare: 'period' }

/** Asks questions like the Data page, which shows the last 30 days. */
async function openData() {
  const { insights, send } = metaCalls(await startTestService())
  const figures = await insights({ range: QUERY.range })
  return {
    figures,
    insights,
    send,
    money: moneyIn(figures.currency),
    answer: async (question: string, priorQuestion?: string, priorAnswer?: string) => {
      const asked = { ...QUERY, question, priorQuestion, priorAnswer }
      const { text, bullets } = await send('POST', '/api/meta/ask', asked)
      return [text, ...bullets].join('\n')
    },
  }
}

test('an answer says what the chart beside it shows, also when it follows up on another', async () => {
  const { answer, figures, money } = await openData()
  const gifts = figures.campaigns.find(({ name }) => name === 'Gift boxes')?.metrics
  const spent = money(figures.totals.spend)
  const how = 'How did “gift boxes” do?'
  const cost = `**Gift boxes** cost **${money(gifts?.spend ?? 0)}**`
  const answers = await Promise.all([
    answer('What did we spend, and what came back?'),
    answer(how),
    answer('And what did it cost?', how),
    answer('And its return?', 'And what did it cost?', cost),
    answer('What did we spend?', how),
    answer('Which ad earned the most yesterday?'),
    answer('Which campaign got the most clicks, and what did it cost?'),
    answer(`What did we spend from ${figures.since.slice(5)} to yesterday?`.replaceAll('-', '/')),
  ])
  expect(answers).toEqual([
    expect.stringContaining(`You spent **${spent}**`),
    expect.stringContaining(`**${gifts?.purchases} purchases**`),
    expect.stringMatching(/^\*\*Gift boxes\*\* cost .+ The chart counts all campaigns from /),
    expect.stringContaining('**Gift boxes** has a return of'),
    expect.not.stringContaining('Gift boxes'),
    expect.stringMatching(/ The chart counts all campaigns from [^:]+\.$/m),
    expect.stringMatching(/^\*\*(.+?)\*\* got .+ \*\*\1\*\* cost /),
    expect.not.stringContaining('The chart'),
  ])
  expect(answers[2]).toContain(cost)
  expect(answers[2]).toContain(`: **${spent}**.`)
})

test('with one campaign chosen, an answer says that it counts only that one, unless another is named', async () => {
  const { figures, money, send } = await openData()
  const [chosen, other] = figures.campaigns
  const answer = async (question: string) => {
    const asked = { ...QUERY, campaign: chosen?.id, question }
    return (await send('POST', '/api/meta/ask', asked)).text
  }
  const costOf = (row = chosen) => money(row?.metrics.spend ?? 0)
  const ofChosen = await answer('What did we spend?')
  expect(ofChosen).toContain(`You spent **${costOf()}**`)
  expect(ofChosen).toContain(`Only the campaign **${chosen?.name}** is counted.`)
  const told = await answer(`How did ${other?.name} do?`)
  expect(told).toContain(`**${other?.name}** cost **${costOf(other)}**`)
  expect(told).not.toContain('counted')
})

test('an answer covers the days that were asked for, and names the one that stands out', async () => {
  const { answer, figures, insights, money } = await openData()
  const { byDay, until } = await insights({ range: 'last_90d' })
  const over = (days: typeof byDay) =>
    money(days.reduce((sum, { metrics }) => sum + metrics.spend, 0))
  // The range ends yesterday, which may have been the last day of a month.
  const month = addDays(until, 1).slice(0, 7)
  const lastMonth =
    byDay
      .filter(({ at }) => at < month)
      .at(-1)
      ?.at.slice(0, 7) ?? ''
  const [best] = figures.campaigns.toSorted((a, b) => b.metrics.purchases - a.metrics.purchases)
  const [dearest] = figures.ads.toSorted((a, b) => b.metrics.spend - a.metrics.spend)
  const [day] = figures.byDay.toSorted((a, b) => b.metrics.purchaseValue - a.metrics.purchaseValue)
  const [seventh] = byDay.slice(-8)
  const yesterday = byDay.slice(-1)
  expect(
    await Promise.all([
      answer('How much did we spend last month?'),
      answer('Why did sales fall yesterday, compared with 8 days ago?'),
      answer('Which campaign sold best?'),
      answer('Which ad costs the most?'),
      answer('What was my best day?'),
      answer('How much did we spend on radio?'),
      answer('How many orders did we not get?'),
      answer('Who buys from Gift boxes?'),
    ]),
  ).toEqual([
    expect.stringContaining(
      `You spent **${over(byDay.filter(({ at }) => at.startsWith(lastMonth)))}** from`,
    ),
    expect.stringMatching(
      new RegExp(
        `${money(yesterday[0]?.metrics.purchaseValue ?? 0)}.* the ${money(seventh?.metrics.purchaseValue ?? 0)}`.replaceAll(
          '$',
          '\\$',
        ),
      ),
    ),
    expect.stringContaining(`**${best?.name}** brought`),
    expect.stringContaining(`**${dearest?.name}** cost`),
    expect.stringMatching(new RegExp(`${Number(day?.at.slice(-2))}\\*\\* brought in`)),
    expect.stringMatching(/do not tell .*“radio”/),
    expect.stringMatching(/do not tell .*“not”/),
    expect.stringMatching(/^Most was sold to these people in \*\*Gift boxes\*\* from/),
  ])
})

test.each(['2027-01-05', '2027-12-31'])(
  'on %s, an answer about last year covers all of it',
  async (today) => {
    const { insights, send } = await openShop(Date.parse(`${today}T12:00:00Z`))
    // The demo ads began in autumn.
    const { byDay, currency } = await insights({ range: 'last_365d' })
    const spent = byDay
      .filter(({ at }) => at < '2027')
      .reduce((sum, { metrics }) => sum + metrics.spend, 0)
    const asked = { ...QUERY, question: 'How much did we spend last year?' }
    const { text } = await send('POST', '/api/meta/ask', asked)
    expect(text).toContain(
      `You spent **${moneyIn(currency)(spent)}** from Jan 1, 2026 to Dec 31, 2026`,
    )
  },
)

test('the assistant understands several follow-up questions in a row', async () => {
  const { send } = metaCalls(await startTestService())
  const asked = ['What did Gift boxes cost last week?', 'And Bath and kitchen?', 'And yesterday?']
  const conversation = asked.map((text) => ({ role: 'user', text }))
  const answer = await send('POST', '/api/assistant/ask', { message: 'And today?', conversation })
  expect(answer.text).toMatch(/^\*\*Bath and kitchen\*\* cost/)
})

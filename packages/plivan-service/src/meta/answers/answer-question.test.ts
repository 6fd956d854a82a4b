import { NUMBER_QUESTIONS } from '@plivan/contract/questions.ts'
import { expect, test } from 'vitest'
import { startTestService } from '../../testing/test-service.ts'
import { SHOP_ASSETS } from '../account/meta-world.ts'
import { usualLink } from '../connection/meta-link.ts'
import { addDays } from '../figures/account-clock.ts'
import { metaCalls } from '../testing/meta-calls.ts'
import { campaign, openShop } from '../testing/own-shop.ts'
import { answerQuestion } from './answer-question.ts'
import { losersIn } from './answer-subjects.ts'
import { moneyIn, summaryOf } from './figures-in-words.ts'
import { insightsForChats } from './insights-for-chats.ts'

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

test('ads are judged by all their purchases, whichever attribution window the page shows', async () => {
  const { send } = await openData()
  const questions = [
    'Which ads should I pause?',
    'Should I pause Gift boxes?',
    'Which campaign is most profitable?',
    'Was our profit higher yesterday than the day before?',
  ]
  const told = await Promise.all(
    ['click_7d', 'view_1d'].map(async (attribution) => {
      const asked = { ...QUERY, attribution }
      const { text } = await send(
        'GET',
        `/api/meta/summary?${new URLSearchParams(asked).toString()}`,
      )
      const answers = await Promise.all(
        questions.map((question) => send('POST', '/api/meta/ask', { ...asked, question })),
      )
      return {
        worst: /\S+ cost \S+ and brought in less/.exec(text)?.[0],
        texts: answers.map((answer) => answer.text.replace(/ This counts [^.]+\./, '')),
        bullets: answers.map(({ bullets }) => bullets),
      }
    }),
  )
  expect(told[0]?.bullets[0]).not.toEqual([])
  expect(told[1]).toEqual(told[0])
})

test('products without a page of their own are found by what their ads show', async () => {
  const { answer, send } = await openData()
  const { products } = await send('GET', '/api/products')
  for (const { slug } of products) await send('PATCH', `/api/products/${slug}`, { link: null })
  expect(await answer(NUMBER_QUESTIONS.bestProduct)).toContain('** brought **')
})

test('a campaign that has ended is not named as one to pause', async () => {
  const losing = { budget: 400, cost: 900_000 }
  const { send } = await openShop(Date.parse('2027-01-05T12:00:00Z'), {
    currency: 'USD',
    campaigns: [campaign('Chairs', losing), { ...campaign('Tables', losing), endsIn: -1 }],
  })
  const question = 'Which campaigns should I pause?'
  const { bullets } = await send('POST', '/api/meta/ask', { ...QUERY, question })
  expect(bullets).toEqual([expect.stringContaining('Chairs')])
})

test('no ad is named as one to pause because it lost money on a single day', async () => {
  const { insights, send } = await openShop(Date.parse('2027-01-05T12:00:00Z'), {
    currency: 'USD',
    campaigns: [campaign('Mugs', { budget: 60, cost: 24 })],
  })
  const { totals } = await insights({ range: 'yesterday' })
  expect(totals.purchaseValue).toBeLessThan(totals.spend)
  const question = NUMBER_QUESTIONS.adsToPause
  const asked = { ...QUERY, range: 'yesterday' }
  const { text } = await send('POST', '/api/meta/ask', { ...asked, question })
  expect(text).toMatch(/^Every running ad .* brought in more than it cost\./)
  const ofWeek = { ...asked, question: 'Which ads that lost money last week should I pause?' }
  expect((await send('POST', '/api/meta/ask', ofWeek)).text).toContain('from Dec 28, 2026 to Jan 3')
  const path = `/api/meta/questions?${new URLSearchParams(asked).toString()}`
  expect((await send('GET', path)).questions).not.toContain(question)
})

test('ads and campaigns of the same name are told apart', async () => {
  const sells = campaign('Mugs', { budget: 40, cost: 9 })
  const loses = campaign('Mugs', { budget: 40, cost: 140 })
  const { send } = await openShop(Date.parse('2027-01-05T12:00:00Z'), {
    currency: 'USD',
    campaigns: [sells, { ...loses, adSets: loses.adSets.map((set) => ({ ...set, name: 'Tea' })) }],
  })
  const [pause, budget] = await Promise.all(
    [NUMBER_QUESTIONS.adsToPause, 'What is our budget?'].map((question) =>
      send('POST', '/api/meta/ask', { ...QUERY, question }),
    ),
  )
  expect(pause.bullets).toEqual([expect.stringMatching(/^\*\*Mugs, ad\*\* in \*\*Tea\*\*: /)])
  expect(budget.text).toContain('**$80** a day')
})

test('an ad for visits or awareness is not judged by what it sells', async () => {
  const losing = { budget: 400, cost: 900_000 }
  const { insights } = await openShop(Date.parse('2027-01-05T12:00:00Z'), {
    currency: 'USD',
    campaigns: [campaign('Chairs', losing), campaign('Tables', { ...losing, budget: 500 })],
  })
  const month = await insights({ range: 'last_30d' })
  const campaigns = month.campaigns.map((each) =>
    each.name === 'Tables' ? { ...each, objective: 'OUTCOME_AWARENESS' } : each,
  )
  const shown = { ...month, campaigns }
  const limits = { minSpend: 50, early: new Set<string>() }
  const { bullets } = losersIn(shown, { when: 'last month', isOnCampaigns: false, ...limits })
  expect(bullets).toEqual([expect.stringContaining('Chairs')])
  expect(summaryOf(shown, shown, { ...limits, early: () => limits.early })).toContain(
    '**Chairs, ad** cost $12,000 and brought in less',
  )
})

test('an ad for an expensive product may spend more before it is judged', async () => {
  const { send } = await openShop(Date.parse('2027-01-05T12:00:00Z'), {
    currency: 'USD',
    campaigns: [campaign('Lamp', { budget: 100, cost: 900_000, since: 2 })],
  })
  const { adsToPause } = NUMBER_QUESTIONS
  const path = `/api/meta/questions?${new URLSearchParams(QUERY).toString()}`
  expect((await send('GET', path)).questions).toContain(adsToPause)
  const { products } = await send('GET', '/api/products')
  for (const { slug } of products) {
    await send('PATCH', `/api/products/${slug}`, { price: 40_000 })
  }
  expect((await send('GET', path)).questions).not.toContain(adsToPause)
})

test.each([
  ['in August', { cost: 900_000, since: 200, pausedSince: 110 }],
  // Before that, it sold well.
  ['from Nov 8 to Nov 30', { cost: 30, since: 85, pausedSince: 33, freshDays: 15 }],
])('it is not too early to judge an ad that lost money %s and then stopped', async (when, ad) => {
  const file = 'videos/dusk-lamp-clocks-on.mp4'
  const lamp = campaign('Lamp', { budget: 40, file, ...ad })
  const { send } = await openShop(Date.parse('2027-01-05T12:00:00Z'), {
    currency: 'USD',
    campaigns: [campaign('Mugs', { budget: 200, cost: 9 }), { ...lamp, since: ad.since }],
  })
  await send('PATCH', '/api/products/dusk-lamp', { price: 30_000 })
  const question = `Which campaigns lost money ${when}?`
  const { bullets } = await send('POST', '/api/meta/ask', { ...QUERY, question })
  expect(bullets).toEqual([expect.stringContaining('Lamp')])
})

test('an answer about a video that runs in two ad sets counts both of its ads', async () => {
  const chairs = campaign('Chairs', { budget: 400, cost: 30 })
  const { insights, send } = await openShop(Date.parse('2027-01-05T12:00:00Z'), {
    currency: 'USD',
    campaigns: [
      { ...chairs, name: 'Autumn', adSets: [...chairs.adSets, ...chairs.adSets] },
      campaign('Tables', { budget: 500, cost: 30 }),
    ],
  })
  const { campaigns } = await insights({ range: 'last_30d' })
  const autumn = campaigns.find(({ name }) => name === 'Autumn')
  const cost = `**Chairs, ad** cost **${moneyIn('USD')(autumn?.metrics.spend ?? 0)}**`
  const questions = ['How did Chairs do?', 'Which ad sold best, and what did it cost?']
  const answers = await Promise.all(
    questions.map((question) => send('POST', '/api/meta/ask', { ...QUERY, question })),
  )
  expect(answers.map(({ text }) => text)).toEqual(
    questions.map(() => expect.stringContaining(cost)),
  )
})

/** Opens the demo shop with a connection that can read both of its ad accounts. */
async function openTwoAccounts() {
  const shop = await startTestService()
  const link = usualLink('organization-paying', new Date().toISOString(), SHOP_ASSETS)
  const readableIds = SHOP_ASSETS.adAccounts.map(({ id }) => id)
  shop.service.store.commit((change) => change.put('metaLinks', { ...link, readableIds }))
  return { service: shop.service, ...metaCalls(shop) }
}

test('the assistant and the chats count every ad account, as the pages do', async () => {
  const { insights, send, service } = await openTwoAccounts()
  const week = await insights({ account: 'all' })
  const ask = (message: string) => send('POST', '/api/assistant/ask', { message, conversation: [] })
  const { text } = await ask('What did we spend in the last 7 days?')
  expect(text).toContain(`You spent **${moneyIn(week.currency)(week.totals.spend)}**`)
  const chat = insightsForChats(service, 'organization-paying', new Date().toISOString())
  expect(chat?.over(week).totals.spend).toBe(week.totals.spend)
  const question = NUMBER_QUESTIONS.adsToPause
  const asked = { ...QUERY, account: 'all', question }
  const { text: shown, bullets } = await send('POST', '/api/meta/ask', asked)
  expect(chat && answerQuestion({ question }, chat)).toMatchObject({ text: shown, bullets })
  // The budget of a campaign in the other account cannot be changed here.
  const { nextSteps } = await ask('How did “Ceramics, Europe” do?')
  expect(nextSteps).toEqual([NUMBER_QUESTIONS.bestCampaign])
})

test('a campaign for visits is not the worst one because it sells little', async () => {
  const { service } = await openTwoAccounts()
  const books = insightsForChats(service, 'organization-paying', new Date().toISOString())
  if (!books) throw new Error('The shop is not connected')
  const { campaigns } = books.usual
  const [first, second] = campaigns
    .filter(({ metrics }) => metrics.spend > books.minSpend)
    .toSorted((a, b) => (a.metrics.roas ?? 0) - (b.metrics.roas ?? 0))
  const usual = {
    ...books.usual,
    campaigns: campaigns.map((each) =>
      each === first ? { ...each, objective: 'OUTCOME_TRAFFIC' } : each,
    ),
  }
  const question = 'Which is my worst campaign?'
  expect(answerQuestion({ question }, books).text).toContain(`**${first?.name}** has a return`)
  const { text } = answerQuestion({ question }, { ...books, usual })
  expect(text).toContain(`**${second?.name}** has a return`)
  expect(text).toContain('the least of all sales campaigns')
  const sold = answerQuestion({ question: 'Which campaign sold worst?' }, { ...books, usual })
  expect(sold.text + sold.bullets.join()).not.toContain(first?.name)
  const visits = campaigns.map((each) => ({ ...each, objective: 'OUTCOME_TRAFFIC' }))
  const ofVisits = { ...books, usual: { ...books.usual, campaigns: visits } }
  expect(answerQuestion({ question }, ofVisits).text).toContain(`**${first?.name}** has a return`)
})

test('with all ad accounts chosen, an answer knows the budgets of each', async () => {
  const { send } = await openTwoAccounts()
  const question = 'What is the budget of “Ceramics, Europe”?'
  const { text } = await send('POST', '/api/meta/ask', { ...QUERY, account: 'all', question })
  expect(text).toMatch(/^\*\*Ceramics, Europe\*\* may spend \*\*\$[1-9]/)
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

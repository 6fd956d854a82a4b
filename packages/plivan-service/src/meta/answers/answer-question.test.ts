import { expect, test } from 'vitest'
import { startTestService } from '../../testing/test-service.ts'
import { metaCalls } from '../testing/meta-calls.ts'
import { answerQuestion, noteOnChart, questionsAbout } from './answer-question.ts'
import { noteOnDays } from './asked-days.ts'
import { moneyIn } from './figures-in-words.ts'

test('an answer says what the chart beside it shows, also when it follows up on another', async () => {
  const { insights } = metaCalls(await startTestService())
  const figures = await insights({ range: 'last_30d' })
  const money = moneyIn(figures.currency)
  const gifts = figures.campaigns.find(({ name }) => name === 'Gift boxes')?.metrics
  const answer = (question: string, priorQuestion?: string, priorAnswer?: string) => {
    const asked = { question, priorQuestion, priorAnswer }
    return answerQuestion(asked, figures).text + noteOnChart(asked, figures)
  }
  const spent = money(figures.totals.spend)
  expect(answer('What did we spend, and what came back?')).toContain(`You spent **${spent}**`)
  expect(answer('How many purchases were there?')).toContain(`**${figures.totals.purchases} purch`)
  const most = figures.campaigns.toSorted((a, b) => b.metrics.purchases - a.metrics.purchases)[0]
  expect(answer('Which campaign sold best?')).toContain(`**${most?.name}** sold best`)

  const how = 'How did “gift boxes” do?'
  expect(answer(how)).toContain(`**${gifts?.purchases} purchases**`)
  const cost = `**Gift boxes** cost **${money(gifts?.spend ?? 0)}**`
  const counted = `The chart counts all campaigns: **${spent}**.`
  expect(answer('And what did it cost?', how)).toMatch(cost)
  expect(answer('And what did it cost?', how)).toContain(counted)
  expect(answer('And its return?', 'And what did it cost?', cost)).toContain('**Gift boxes** has')
  expect(answer('What did we spend?', how)).not.toContain('Gift boxes')
  for (const question of questionsAbout(figures)) expect(answer(question)).not.toBe('')
})

test('the one that stands out is told by what was asked, and other days are named', async () => {
  const { insights } = metaCalls(await startTestService())
  const figures = await insights({ range: 'last_30d' })
  const answer = (question: string) => answerQuestion({ question }, figures).text
  const [dearest] = figures.campaigns.toSorted((a, b) => b.metrics.spend - a.metrics.spend)
  const [day] = figures.byDay.toSorted((a, b) => b.metrics.purchaseValue - a.metrics.purchaseValue)
  const date = Number(day?.at.slice(-2))
  expect(answer('Which campaign costs the most?')).toContain(`**${dearest?.name}** cost most`)
  const [seller] = figures.ads.toSorted((a, b) => b.metrics.purchaseValue - a.metrics.purchaseValue)
  expect(answer('Which ad sold the most?')).toContain(`**${seller?.name}** sold most`)
  expect(answer('What was my best day?')).toMatch(new RegExp(`${date}\\*\\* sold most`))
  expect(answer('What does a purchase cost?')).toContain(`$${figures.totals.costPerPurchase}`)
  expect(answer('How many orders did I close?')).toContain(`${figures.totals.purchases} purchases`)
  expect(answer('What is the weather?')).toContain('do not tell that')

  const nothingBefore = { ...figures, previous: { ...figures.previous, purchaseValue: 0 } }
  const changed = answerQuestion({ question: 'What changed?' }, nothingBefore)
  expect(changed.text).toBe('Nothing was sold in the period before.')
  const note = (question: string) => noteOnDays(question, 'last_30d', '2026-06-15')
  expect(note('What did I spend yesterday?')).toContain('the last 30 days')
  expect(note('What did I spend last month?')).toBe('')
})

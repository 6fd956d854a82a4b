import { expect, test } from 'vitest'
import { startTestService } from '../../testing/test-service.ts'
import { metaCalls } from '../testing/meta-calls.ts'
import { answerQuestion, noteOnChart, questionsAbout } from './answer-question.ts'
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

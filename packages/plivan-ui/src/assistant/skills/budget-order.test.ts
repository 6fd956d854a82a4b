import { expect, test } from 'vitest'
import { answerOf } from './ask-answer.ts'
import { plainText } from './rich-text.ts'

const campaign = (name: string) => ({
  id: name,
  name,
  isRunning: true,
  budget: 40,
  spend: 900,
  purchases: 20,
})

/** The daily budget that the answer prepares, if any, and what it says. */
function ask(message: string, currency = 'USD') {
  const names = ['Gift boxes', 'Retargeting', 'Discount week', 'Never enough']
  const { say, card } = answerOf(
    { text: 'From the server', lane: 'campaign_change' },
    { message, earlier: ['Set Gift boxes to $45'] },
    {
      platform: 'enterprise',
      support: true,
      campaigns: names.map(campaign),
      currency,
      renders: [],
      rendersStatus: 'ready',
      rendersError: null,
      openCampaignId: 'Gift boxes',
    },
  )
  const [change] = card?.buttons?.flatMap(({ action }) => action ?? []) ?? []
  const to = change?.type === 'budget' ? change.to : undefined
  return { to, say: say.map(plainText).join() }
}

test.each([
  'Set Gift boxes to $300 a week',
  'Set the monthly budget of Gift boxes to $600',
  'Spend $500 on Gift boxes this weekend',
  'Please don’t raise the budget of Gift boxes to $60',
  'Never raise the budget of Gift boxes',
  'On Friday set Gift boxes to $50',
  'If it sells well, raise Gift boxes to $50',
  'Set Gift boxes to $50 until Sunday',
  'Set Gift boxes to $50 for a day',
  'Set Gift boxes to $50 per ad',
  'Set Gift boxes to $50 this quarter',
  'Set Gift boxes to €50',
  'Set Gift boxes to 50 euros a day',
  'Set Gift boxes to ¥50',
  'Gift boxes should get $20 less',
  'Set discount boxes to $300 a week',
  '50 euros',
])('"%s" prepares nothing, and asks for the amount a day', (message) => {
  const { to, say } = ask(message)
  expect(to).toBeUndefined()
  expect(say).toContain('What should it spend a day?')
})

test.each([
  ['Can you raise the budget of Gift boxes to $50?', 50],
  ['make it 48 instead', 48],
  ['50 bucks', 50],
  ['Lower the budget of Gift boxes by 20%', 32],
  ['Set Retargeting to $60 a day', 60],
  ['Raise the budget of Discount week by $10', 50],
  ['Double the budget of Never enough', 80],
  ['Could you please bump Gift boxes up to $60 per day, thanks', 60],
  ['Increase the daily spend of Gift boxes to 50 dollars', 50],
  ['Set Gift boxes to €50', 50, 'EUR'],
  ['Set Gift boxes to ¥5,000 a day', 5000, 'JPY'],
  ['Raise the budget of Gift boxes by 3%', 41, 'JPY'],
  ['Set Gift boxes to 50 dollars', 50, 'CAD'],
  ['Set Gift boxes to 50 USD', undefined, 'CAD'],
  ['Would love Gift boxes at $50 a day', 50],
  ['Give Gift boxes $50 a day from now on', 50],
  ['Hey team, Gift boxes to $50', 50],
])('"%s" prepares a budget of %s', (message, to, currency = 'USD') => {
  expect(ask(message, currency).to).toBe(to)
})

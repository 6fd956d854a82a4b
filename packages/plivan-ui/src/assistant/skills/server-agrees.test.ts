import { USUAL_CURRENCIES } from '@plivan/contract/currencies.ts'
import type { AskAnswer } from '@plivan/contract/records/assistant.ts'
import { expect, test } from 'vitest'
import { usdShort } from '../../lib/figures.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { answerOf } from './ask-answer.ts'

// Imported through a variable, because this package lacks the Node types that the server's code
// needs.
const SERVER = '../../../../plivan-service/src/meta/answers/answer-about-changes.ts'
const {
  answerAboutChanges,
}: { answerAboutChanges: (...args: unknown[]) => AskAnswer | undefined } = await import(
  /* @vite-ignore */ SERVER
)

const CAMPAIGNS = [
  'Gift boxes',
  'Candles for evenings',
  'Ceramics, Europe',
  'Summer Sale 2',
  'Discount week',
].map((name) => ({
  id: name,
  name,
  isRunning: true,
  budget: 40,
  spend: 900,
  purchases: 20,
  metrics: { spend: 900 },
}))

/** Videos whose names could also mean a campaign or an amount. */
const VIDEOS = ['Gift boxes', 'Candles', 'Summer sale', '50', '10']

/** The server's answer to a message, and the change that the page prepares from both. */
function ask(message: string, currency: string) {
  const items = VIDEOS.map((runName) => ({ organizationId: 'shop', runName }))
  const all = (table: string) => (table === 'libraryItems' ? items : [])
  const service = { store: { all, get: () => undefined } }
  const asked = { message, conversation: [], lanes: ['campaign_change'] }
  const known = { campaigns: CAMPAIGNS, named: CAMPAIGNS, currency }
  const server = answerAboutChanges(service, asked, { organization: { id: 'shop' } }, known)
  const shown = (answer: AskAnswer) => {
    const { card } = answerOf(
      answer,
      { message, earlier: [] },
      {
        platform: 'enterprise',
        support: true,
        campaigns: CAMPAIGNS,
        currency,
        renders: VIDEOS.map((name) => libraryItemOf(name)),
        rendersStatus: 'ready',
        rendersError: null,
      },
    )
    const [change] = card?.buttons?.flatMap(({ action }) => action ?? []) ?? []
    return change?.type === 'budget' ? [change.campaignId, change.to] : undefined
  }
  return {
    text: server?.text,
    hasLane: server?.lane === 'campaign_change',
    change: shown(server ?? { text: '' }),
    /** What the page would do if the server passed every message on. */
    alone: shown({ text: '', lane: 'campaign_change' }),
  }
}

test.each<[string, string, number, string?]>([
  ['USD', 'Set Gift boxes to $50 every day', 50],
  ['USD', 'Set Gift boxes to $50/day', 50],
  ['USD', 'Gift boxes: $45 daily', 45],
  ['USD', 'I want to spend fifty dollars a day on Gift boxes', 50],
  ['USD', 'Could we go down to $20 a day with Gift boxes?', 20],
  ['USD', 'New budget for Gift boxes is $60 a day', 60],
  ['USD', 'Double Gift boxes', 80],
  ['USD', 'Gift boxes +10%', 44],
  ['USD', 'Put $50 a day on Gift boxes', 50],
  ['USD', 'Add $10 a day to the candles campaign', 50, 'Candles for evenings'],
  ['USD', 'Add $10 a day to the summer sale campaign', 50, 'Summer Sale 2'],
  ['USD', 'Set Summer Sale 2 to $30 a day', 30, 'Summer Sale 2'],
  ['USD', 'Raise the ceramics budget by 10%', 44, 'Ceramics, Europe'],
  ['USD', 'Set Ceramics to $30', 30, 'Ceramics, Europe'],
  ['CAD', 'Set Gift boxes to 50 dollars', 50],
  ['GBP', 'Set Gift boxes to 20 pound a day', 20],
  ['EUR', 'Set Gift boxes to 1.299,00 € a day', 1299],
  ['EUR', 'Gift boxes 49,50 €/day', 49.5],
  ['DKK', 'Set Gift boxes to 200 kr a day', 200],
  ['DKK', 'Gift boxes 200,-', 200],
  ['SEK', 'Set Gift boxes to 1 299:- a day', 1299],
  ['SEK', 'Set Gift boxes to 149,50 kr a day', 149.5],
  ['PLN', 'Gift boxes 200 zł', 200],
  ['NOK', 'Lower Gift boxes by kr. 10', 30],
  ['CHF', 'Set Gift boxes to CHF 1’299.– a day', 1299],
  ['ILS', 'Set Gift boxes to ₪39.90 a day', 39.9],
  ['ILS', 'Set Gift boxes to 150 shekels per day', 150],
  ['JPY', 'Set Gift boxes to 5000円 a day', 5000],
  ['MXN', 'Set Gift boxes to $500 MXN a day', 500],
  ['MXN', 'Set Gift boxes to 500 pesos a day', 500],
  ['INR', 'Set Gift boxes to Rs. 499/- a day', 499],
  ['TRY', 'Set Gift boxes to 500 TL a day', 500],
])(
  'in %s, service and page both read “%s” as %d a day',
  (currency, message, to, name = 'Gift boxes') => {
    expect(ask(message, currency)).toMatchObject({ hasLane: true, change: [name, to] })
  },
)

test.each([
  ['USD', 'Set Gift boxes to 200 kr a day', 'counts in USD, so I cannot set a budget in kr'],
  ['DKK', 'Set Gift boxes to 200 SEK', 'counts in DKK, so I cannot set a budget in SEK'],
  ['CNY', 'Set Gift boxes to 5,000 yen a day', 'cannot set a budget in JPY'],
  ['USD', 'Set Gift boxes to $1.5k a day', 'cannot follow “$1.5k”'],
  ['ILS', 'Set Gift boxes to ١٢٣ a day', 'cannot follow “١٢٣”'],
  ['USD', 'Set Gift boxes to $50 a week', 'cannot follow “week”'],
  ['USD', 'Set the budget to $300 a week', 'cannot follow “week”'],
  ['USD', 'Cut the budget of Gift boxes by a third', 'cannot follow “third”'],
  ['USD', 'Set Gift boxes and Discount week to $50', 'one campaign at a time'],
  ['USD', 'Put 2 videos into Gift boxes', 'one video or picture'],
])('in %s, service and page both change nothing for “%s”', (currency, message, why) => {
  const answer = ask(message, currency)
  expect(answer.text).toContain(why)
  expect(answer).toMatchObject({ hasLane: false, change: undefined, alone: undefined })
})

test.each([
  ['DKK', 'Set Gift boxes to 1.299 kr'],
  ['USD', 'Set Gift boxes to $5-10 a day'],
  ['USD', 'Give Gift boxes $10 more a day'],
])('in %s, “%s” may mean two amounts, so that the page asks', (currency, message) => {
  expect(ask(message, currency)).toMatchObject({ hasLane: true, change: undefined })
})

test.each(USUAL_CURRENCIES)(
  'service and page both read amounts in %s as the pages write them',
  (currency) => {
    for (const amount of [20, 1234]) {
      const message = `Set Gift boxes to ${usdShort(amount, currency)} a day`
      expect(ask(message, currency).change).toEqual(['Gift boxes', amount])
    }
  },
)

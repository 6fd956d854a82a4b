import { AskAnswerSchema } from '@plivan/contract/records/assistant.ts'
import { expect, test } from 'vitest'
import { openShopOf, readAs } from '../testing/open-shop.ts'

const SCREENS = [
  { id: 'library', name: 'Library', text: 'Open a video to put text on it.' },
  { id: 'calendar', name: 'Calendar', text: 'Shows day by day which campaigns run.' },
]

const ANSWERS = {
  'What did my ads sell last week?': 'numbers',
  'How did Gift boxes do?': 'campaign',
  '/make-video': 'creative',
  'Make a reel for Hearth candle': 'product',
  'Make pictures of Hearth candle': 'open_generate',
  'A discount of 15%, please': 'discount',
  'How many credits do I have left?': 'facts',
  'Why was I charged twice?': 'support_message',
  'What does ROAS mean?': 'plain',
  'Lower the budget of Gift boxes by 20%': 'campaign_change',
  '/flow': 'flow',
  'When does the ad for lamps run?': 'calendar',
  'How do I put text on a video?': 'library',
}

test('questions are answered by their words, with every kind of card', async () => {
  const { post, token } = await openShopOf()
  const answers = await Promise.all(
    Object.keys(ANSWERS).map(async (message) => {
      const lanes = ['campaign_change', 'flow']
      const body = { message, lanes, screens: SCREENS, support: true }
      const answer = readAs(AskAnswerSchema, await post('/api/assistant/ask', body, token))
      return [message, answer.lane ?? answer.card?.kind ?? answer.openScreens?.[0]]
    }),
  )
  expect(Object.fromEntries(answers)).toEqual(ANSWERS)
})

test('without credits the next plan is offered, and without Meta its connection', async () => {
  const { post, token } = await openShopOf('looking@mail.example')
  const ask = async (message: string) =>
    readAs(AskAnswerSchema, await post('/api/assistant/ask', { message }, token)).card
  expect(await ask('Make a video')).toMatchObject({
    kind: 'credits_short',
    nextPlan: { name: 'Creator' },
  })
  expect(await ask('What did my ads sell?')).toMatchObject({ actions: [{ kind: 'connect_meta' }] })
})

test('the next answer can be set, and an empty question is refused', async () => {
  const { post, control, token } = await openShopOf()
  const ask = (message: string) => post('/api/assistant/ask', { message }, token)
  await control('assistant/next', { text: 'Exactly this' })
  expect(await ask('Anything')).toEqual({ text: 'Exactly this' })
  expect((await ask('busy')).error.code).toBe('RATE_LIMITED')
  expect((await ask(' ')).error.code).toBe('VALIDATION')
})

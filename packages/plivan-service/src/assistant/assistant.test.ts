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
  'Make a picture of Hearth candle': 'open_generate',
  'A discount of 15%, please': 'discount',
  'How many credits do I have left?': 'facts',
  'Why was I charged twice?': 'support_message',
  'What does ROAS mean?': 'plain',
  'Lower the budget of Gift boxes by 20%': 'campaign_change',
  '/flow': 'flow',
  'When does the ad for lamps run?': 'calendar',
  'How do I put text on a video?': 'library',
  'What does a video cost?': undefined,
  'Hearth candle with snow, make a video': 'open_generate',
  'I need three photos of my mug': 'open_generate',
  "A Valentine's video of the mug": 'open_generate',
  'Where are my videos?': 'library',
  'put this on Instagram': 'campaign_change',
  'Set Gift boxes to 50 dollars': 'campaign_change',
  'Pause Gift boxes': 'campaigns',
  'Pause October in a jar': 'campaigns',
  'Is Meta connected?': 'connections',
  'Write me a poem': 'support_message',
  hello: undefined,
  'How do I make a video?': 'chats',
  'How can I post it on Instagram?': 'library',
  'How do I get my video on Instagram?': 'library',
  'Great, can I download it?': 'library',
  'How do I add a video to a campaign?': 'library',
  'How do I stop my ads?': 'campaigns',
  'How can I stop my ads from losing money?': 'numbers',
  'How do I make my ads profitable?': 'numbers',
  'What does it cost?': 'facts',
  'Why is my video not ready?': 'library',
  'How do I change my password?': 'support_message',
}

test('the words of a question decide which kind of card answers it', async () => {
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

test('figures cover the days that were asked for, and a short reply continues a change', async () => {
  const { post, token } = await openShopOf()
  const ask = async (message: string, ...said: string[]) => {
    const conversation = said.map((text, at) => ({ role: at % 2 ? 'assistant' : 'user', text }))
    const body = { message, conversation, lanes: ['campaign_change'] }
    return readAs(AskAnswerSchema, await post('/api/assistant/ask', body, token))
  }
  const titles = ['What sold yesterday?', 'And today?', 'Sales in the last 14 days', 'Sales?'].map(
    async (message) =>
      ((await ask(message, 'What sold?', 'This.')).card as { title: string }).title,
  )
  expect(await Promise.all(titles)).toEqual(['Yesterday', 'Today', 'Last 14 days', 'Last 7 days'])
  const { text } = await ask('How did Gift boxes do?')
  const cost = await ask('What does it cost?', 'How did Gift boxes do?', text)
  expect(cost.text).toMatch(/^\*\*Gift boxes\*\* cost/)

  const which = await ask('Raise the budget')
  expect(which.nextSteps).toContain('Gift boxes')
  const reply = await ask('Gift boxes', 'Raise the budget', which.text)
  expect(reply).toMatchObject({ lane: 'campaign_change', laneCampaignId: expect.any(String) })
  const amount = await ask('$50', 'Raise the budget', which.text, 'Gift boxes', reply.text)
  expect(amount).toEqual(reply)
  expect((await ask('Gift boxes', 'Hello', 'What can I do?')).lane).toBeUndefined()
  const uploaded = await ask('Gift boxes', 'Put my newest video into Gift boxes', 'Uploaded.')
  expect(uploaded.card?.kind).toBe('campaign')
  const pause = await ask('Pause Gift boxes', 'Raise the budget', which.text)
  expect(pause.text).toContain('I cannot switch')

  const upload = await ask('Put October in a jar into Candles for evenings')
  const corrected = 'Put October in a jar into “Gift boxes”, sorry, Candles for evenings'
  expect(await ask(corrected)).toEqual(upload)
  expect(await ask('Put One more cup into Candles for evenings')).toEqual(upload)
  expect(await ask('Add the Fluted vase to Candles for evenings')).toEqual(upload)
  expect(await ask('Use the Fluted vase for the campaign Candles for evenings')).toEqual(upload)
  const mug = 'Add the mug to Candles for evenings'
  expect(await ask(mug, 'Set Gift boxes to $50 a day', 'Gift boxes has $44.')).toEqual(upload)
  const { laneCampaignId: _, ...either } = upload
  expect(await ask('Put October in a jar into Gift boxes and Bath and kitchen')).toEqual(either)
  expect(await ask('Put October in a jar into Gift boxes for the Fluted vase')).toEqual(either)
  const wish = 'Is it possible to put October in a jar into Candles for evenings?'
  expect(await ask(wish)).toEqual(upload)
  const said = ['Put a candle video into Gift boxes', 'Which one?', 'Candles for evenings']
  expect(await ask('October in a jar', ...said, 'Which one?')).toEqual(upload)
  expect((await ask('October in a jar', ...said, 'They sold well.')).lane).toBeUndefined()
  expect((await ask('October in a jar', '/campaign', which.text)).lane).toBeUndefined()
})

test('the assistant offers the next plan if credits are missing, and the connection if Meta is', async () => {
  const { post, token } = await openShopOf('looking@mail.example')
  const ask = async (message: string) =>
    readAs(AskAnswerSchema, await post('/api/assistant/ask', { message }, token)).card
  expect(await ask('Make a video')).toMatchObject({
    kind: 'credits_short',
    nextPlan: { name: 'Creator' },
  })
  expect(await ask('What did my ads sell?')).toMatchObject({ actions: [{ kind: 'connect_meta' }] })
})

const OPEN_CHAT = { card: { kind: 'facts', actions: [{ kind: 'open_chat' }] } }

test.each([
  ['paying@mail.example', 'What should I do next?', OPEN_CHAT],
  ['paying@mail.example', 'What waits for me?', OPEN_CHAT],
  ['lena@pineandsalt.example', 'what now? what should I do', { openScreens: ['plivan'] }],
])('when %s asks “%s”, the answer opens the right place', async (email, message, answer) => {
  const { post, token } = await openShopOf(email)
  expect(await post('/api/assistant/ask', { message }, token)).toMatchObject(answer)
})

test('people who want to cancel the plan are told what they can do, depending on their role', async () => {
  const shop = await openShopOf()
  const ask = async (account: string) => {
    const body = { message: 'How can I cancel my plan?' }
    const answer = await shop.post('/api/assistant/ask', body, shop.signInAs(account))
    return readAs(AskAnswerSchema, answer)
  }
  const [owner, company, colleague] = await Promise.all(
    ['account-paying', 'account-company', 'account-nils'].map(ask),
  )
  expect(owner?.text).toContain('You can change or end the plan there.')
  expect(company?.text).toContain('write to us to change or end it')
  expect(colleague).toEqual({ text: expect.stringContaining('Ask them.') })
})

test('a dismissed failure is no longer suggested as the next thing to do', async () => {
  const { put, act, post, token, service } = await openShopOf()
  const { store } = service
  store.commit((change) => store.all('tickets').forEach(({ id }) => change.remove('tickets', id)))
  const ask = () => post('/api/assistant/ask', { message: 'What should I do next?' }, token)
  const id = await put('service-error', { request: 'A video and a picture of the Dusk lamp' })
  expect(await ask()).toMatchObject(OPEN_CHAT)
  await act(id, 'dismiss')
  expect(await ask()).not.toMatchObject(OPEN_CHAT)
})

test('the next answer can be set, and an empty question is refused', async () => {
  const { post, control, token } = await openShopOf()
  const ask = (message: string) => post('/api/assistant/ask', { message }, token)
  await control('assistant/next', { text: 'Exactly this' })
  expect(await ask('Anything')).toEqual({ text: 'Exactly this' })
  expect((await ask('busy')).error.code).toBe('RATE_LIMITED')
  expect((await ask(' ')).error.code).toBe('VALIDATION')
})

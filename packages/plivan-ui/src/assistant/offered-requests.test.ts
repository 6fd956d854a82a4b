import { ASSISTANT_REQUESTS, COMMANDS } from '@plivan/contract/questions.ts'
import { expect, test } from 'vitest'
import { campaigns } from '../campaigns/entry/campaigns.ts'
import { api } from '../core/api/api.ts'
import { installDemoService } from '../testing/demo-service.ts'
import { ASSISTANT_COPY } from './assistant-copy.ts'
import { askServer } from './conversation/ask.ts'
import { useConversation } from './conversation/conversation-store.ts'
import { sendMessage } from './conversation/send-message.ts'
import { plainText } from './skills/rich-text.ts'

const { upload, budget, budgetUp, budgetDown, budgetTo, ...others } = ASSISTANT_REQUESTS
const { reel, video, pictures, otherEmail, ...plain } = others

const ask = (message: string) =>
  askServer({ message, conversation: [], path: '/', page: undefined })

/** The first action that the answer offers; without one, its first link or its text. */
async function offered(message: string) {
  const { card, say } = await ask(message)
  const [action] = card?.buttons?.flatMap((button) => button.action ?? []) ?? []
  return action ?? card?.buttons?.[0]?.route ?? say
}

const CAMPAIGNS = ['Gift boxes', '“2 for 1”, last week', 'קיץ 2026, 20%', 'Sales', 'Upload 50']

test('every change that the assistant offers for a campaign can be made, whatever its name', async () => {
  await installDemoService()
  await Promise.all(
    CAMPAIGNS.slice(1).map((name) => api.meta.createCampaign({ name, dailyBudget: 44 })),
  )
  const { data } = await campaigns().load()
  await Promise.all(
    CAMPAIGNS.map(async (name) => {
      const campaignId = data?.campaigns.find((campaign) => campaign.name === name)?.id
      const asked = [upload(name), budget(name), budgetUp(name, '$6'), budgetDown(name, '$4')]
      const answers = [...asked, budgetTo(name, '60')].map(offered)
      expect([name, ...(await Promise.all(answers))]).toMatchObject([
        name,
        { type: 'attach', campaignId },
        ...[55, 50, 40, 60].map((to) => ({ type: 'budget', campaignId, from: 44, to })),
      ])
    }),
  )
})

test.each(['itself', 'in its chat'])('“this” is the video that is open %s', async (where) => {
  const { control } = await installDemoService()
  const { items } = await api.library.list({ type: 'video', first: 50 })
  const { tickets } = await api.tickets.list()
  const chatOf = (ticketId?: string | null) => tickets.find((chat) => chat.remoteId === ticketId)
  const video = items.find(({ verdict, ticketId }) => verdict === 'approved' && chatOf(ticketId))
  // Then it is not among the newest ones any more.
  await control('library/fill', { count: 60 })
  const itemId = where === 'itself' ? video?.id : chatOf(video?.ticketId)?.id
  await api.meta.createCampaign({ name: 'Photo mugs', dailyBudget: 44 })
  const message = 'Put this into Photo mugs'
  const page = { route: '/', itemId }
  const { card } = await askServer({ message, conversation: [], path: '/', page })
  const actions = card?.buttons?.flatMap(({ action }) => action ?? [])
  expect(actions).toMatchObject([{ type: 'attach', creativeId: video?.id }])
})

test('“the picture” is not the video that is open', async () => {
  await installDemoService()
  const { items } = await api.library.list({ first: 50 })
  const itemId = items.find(({ media }) => media === 'video')?.id
  const message = 'Put the picture into Gift boxes'
  const page = { route: '/library', itemId }
  const { card } = await askServer({ message, conversation: [], path: '/library', page })
  const [action] = card?.buttons?.flatMap((button) => button.action ?? []) ?? []
  const { creativeId } = action?.type === 'attach' ? action : {}
  expect(items.find(({ id }) => id === creativeId)?.media).toBe('image')
})

test('beside a chat with several videos, “this” may be any of them, and “it” is the one before', async () => {
  await installDemoService()
  const { tickets } = await api.tickets.list()
  const itemId = tickets.find(({ title }) => title === 'The vase, without flowers')?.id
  const place = { path: '/chat', page: { route: '/chat', itemId } }
  await sendMessage('Put this into Gift boxes', place)
  const asked = useConversation.getState().items.at(-1)
  const steps = asked?.kind === 'steps' ? asked.steps : []
  expect(steps).toEqual(['Stay a while', 'The vase stays'].map((n) => `Put “${n}” into Gift boxes`))
  await sendMessage(steps[1] ?? '', place)
  await sendMessage('Put it into Candles for evenings too', place)
  const last = useConversation.getState().items.at(-1)
  const rows = last?.kind === 'card' ? last.card.kv?.map(({ v }) => v) : []
  expect(rows?.slice(0, 2)).toEqual(['The vase stays', 'Candles for evenings'])
})

test.each([
  ['Put this into Gift boxes', 'Put it into Candles for evenings'],
  ['Set Gift boxes to $50 a day', 'Add this to Gift boxes'],
  ['How is Gift boxes doing?', 'Use that one in Gift boxes'],
])('after “%s”, “%s” means the video that has been opened since', async (before, message) => {
  await installDemoService()
  const { items } = await api.library.list({ type: 'video', first: 50 })
  const [first, second] = items.filter(({ verdict }) => verdict === 'approved')
  const beside = (itemId?: string) => ({ path: '/library', page: { route: '/library', itemId } })
  await sendMessage(before, beside(first?.id))
  await sendMessage(message, beside(second?.id))
  const last = useConversation.getState().items.at(-1)
  const action = last?.kind === 'card' && last.card.buttons?.at(-1)?.action
  expect(action).toMatchObject({ type: 'attach', creativeId: second?.id })
})

test.each([
  ['/campaign', 'Gift boxes', 1],
  ['Put my newest video into a campaign', 'Gift boxes', 1],
  ['Put the diffuser video into Gift boxes', 'Breathe in, breathe out', 2],
  ['Put Lights off, wick lit into Gift boxes', 'Lights off, wick lit · picture', 2],
])('after “%s”, each suggested name leads to an upload', async (message, name, renders) => {
  await installDemoService()
  const { say, nextSteps = [] } = await ask(message)
  expect(nextSteps).toContain(name)
  const conversation = [
    { role: 'user' as const, text: message },
    { role: 'assistant' as const, text: plainText(say[0] ?? []) },
  ]
  const answers = await Promise.all(
    nextSteps.map((step) => askServer({ message: step, conversation, path: '/', page: undefined })),
  )
  const uploads = answers.map(({ card }) => card?.buttons?.at(-1)?.action)
  expect(uploads).toMatchObject(nextSteps.map(() => ({ type: 'attach' })))
  const ids = uploads.map((action) => action?.type === 'attach' && action.creativeId)
  expect(new Set(ids).size).toBe(renders)
})

test.each([
  ['added to', '/campaign', 'Gift boxes'],
  ['added to', '/campaign', 'Put it into Gift boxes'],
  ['open at', 'Put this into a campaign', 'Gift boxes'],
  ['open at', 'Put this into Candles for evenings', 'Put it into Gift boxes too'],
])('an old video that was %s “%s” is still meant by “%s”', async (where, message, reply) => {
  const { control } = await installDemoService()
  const { items } = await api.library.list({ type: 'video', first: 50 })
  const video = items.findLast(({ verdict }) => verdict === 'approved')
  await control('library/fill', { count: 60 })
  const isAdded = where === 'added to'
  useConversation.setState({ attached: (isAdded && video) || null })
  const itemId = isAdded ? undefined : video?.id
  await sendMessage(message, { path: '/library', page: { route: '/library', itemId } })

  const refusal = { kind: 'refuse', code: 'RATE_LIMITED', times: 1 }
  await control('fault', { route: 'POST /api/assistant/ask', ...refusal })
  const elsewhere = { path: '/campaigns', page: { route: '/campaigns' } }
  await sendMessage(reply, elsewhere)
  await sendMessage(reply, elsewhere)
  const last = useConversation.getState().items.at(-1)
  const action = last?.kind === 'card' && last.card.buttons?.at(-1)?.action
  expect(action).toMatchObject({ type: 'attach', creativeId: video?.id })
})

const PRODUCTS = ['Hearth candle', '“Number 5” mug, 2 for 1', 'נר 3 פתילות', 'Discount code mug']

test('an offer to make something of a product starts a chat about that product', async () => {
  await installDemoService()
  for (const name of PRODUCTS.slice(1)) await api.createProduct({ name }, new Set())
  const asked = PRODUCTS.flatMap((name) =>
    [reel, video, pictures].map((make) => [make(name), name]),
  )
  await Promise.all(
    asked.map(async ([message = '', name]) =>
      expect([message, await offered(message)]).toMatchObject([
        message,
        { type: 'generate', words: expect.stringContaining(name ?? '') },
      ]),
    ),
  )
})

const DOES: Record<keyof typeof plain | keyof typeof COMMANDS, unknown> = {
  anyVideo: { type: 'generate', words: plain.anyVideo },
  anyPictures: { type: 'generate', words: plain.anyPictures },
  credits: { type: 'open', window: 'credit-history' },
  textOnVideo: '/library',
  discount: { type: 'dismiss' },
  video: { type: 'generate' },
  pictures: { type: 'generate' },
  campaign: '/campaigns',
  flow: [[ASSISTANT_COPY.flows.soon]],
  numbers: '/data/ask',
}

test('every other request that the assistant offers has its answer', async () => {
  await installDemoService()
  const does = async ([key, words]: [string, string]) => [key, await offered(words)]
  for (const asked of [plain, COMMANDS]) {
    const answers = Object.fromEntries(await Promise.all(Object.entries(asked).map(does)))
    const keys = Object.keys(asked) as (keyof typeof DOES)[]
    expect(answers).toMatchObject(Object.fromEntries(keys.map((key) => [key, DOES[key]])))
  }
  const { say } = await ask(otherEmail('Your cart', 'It is still here.', 'Back to it'))
  expect(plainText(say[0] ?? [])).toMatch(/^Subject: (?!Your cart).+\n\n./)
})

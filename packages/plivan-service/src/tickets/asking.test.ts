import { SpendApprovalSchema } from '@plivan/contract/records/account.ts'
import { expect, test } from 'vitest'
import { z } from 'zod'
import { creditsOf } from '../billing/credits.ts'
import { callsOf, openShopOf, readAs, waiting } from '../testing/open-shop.ts'

const ShownSchema = z.object({ name: z.string(), photo: z.string() })

test('the board lists a member’s own chats, and those of a colleague on request', async () => {
  const shop = await openShopOf()
  const colleague = callsOf(shop, shop.signInAs('account-nils'))
  const filed = await colleague.create({ request: 'A video of the Potted fern' })
  const idsOf = (chats: { id: string }[]) => chats.map(({ id }) => id)

  expect(idsOf(await shop.board())).not.toContain(filed.id)
  expect(idsOf(await shop.board('?member=account-nils'))).toContain(filed.id)
  expect(idsOf(await colleague.board())).toContain(filed.id)
  const creators = new Set((await colleague.board()).map(({ createdByUserId }) => createdByUserId))
  expect(creators).toEqual(new Set(['account-nils']))
  expect((await shop.read(filed.id)).ticket.title).toBe(filed.title)
})

test.each([
  ['A video of the Dusk lamp', 'Make it brighter. No, leave it', 'Make it brighter. No, leave it'],
  [
    'One video of the Dusk lamp and the Fluted vase',
    'Both',
    'One video of the Dusk lamp and the Fluted vase',
  ],
])(
  'the request “%s”, followed by “%s”, is kept as it was written',
  async (request, text, written) => {
    const { create, hurry, read, act } = await openShopOf()
    const { id } = await create({ request })
    await hurry(id)
    const asked = (await read(id)).messages.at(-1)
    if (text === 'Both') await act(id, 'answer', { messageId: asked?.id, text })
    else await act(id, 'messages', { text })
    await hurry(id)
    expect((await read(id)).requests.at(-1)?.text).toBe(written)
  },
)

test('a plan that is put off stays ready, but no longer counts as waiting', async () => {
  const { put, act, board, refusal } = await openShopOf()
  const id = await put('plan')
  const card = async () => (await board()).find((chat) => chat.id === id)
  expect((await act(id, 'later')).ticket.laterAt).not.toBeNull()
  expect(await card()).toMatchObject({ planReady: true, reviewCount: 0 })
  expect((await act(id, 'later/undo')).ticket.laterAt).toBeNull()
  expect(await card()).toMatchObject({ reviewCount: 1 })

  await act(id, 'later')
  await act(id, 'plan/approve')
  expect((await act(id, 'execute')).ticket).toMatchObject({ laterAt: null })
  expect(await refusal(id, 'later')).toBe('CONFLICT')
})

test('a plan starts without an approval when the member wants that and can pay', async () => {
  const { create, read, hurry, post, get, token, control } = await openShopOf()
  const path = '/api/settings/spend-approval'
  const ask = async () => readAs(SpendApprovalSchema, await (await get(path, token)).json()).ask
  expect(await ask()).toBe(true)
  await post(path, { ask: false }, token, 'PUT')
  expect(await ask()).toBe(false)

  const request = `A video of the Dusk lamp. ${'Quiet and slow. '.repeat(12)}`
  const stateOf = async () => {
    const { id } = await create({ request })
    await hurry(id)
    const { ticket, plans } = await read(id)
    return [ticket.execution.gate, plans[0]?.status]
  }
  expect(await stateOf()).toEqual(['keyframes', 'approved'])
  await control('billing/credits', { balance: 20 })
  expect(await stateOf()).toEqual([null, 'proposed'])
})

test('a plan for eight of ten ordered videos waits for approval, also after a change', async () => {
  const { create, read, act, hurry, post, token } = await openShopOf()
  await post('/api/settings/spend-approval', { ask: false }, token, 'PUT')
  const { id } = await create({ request: 'Ten videos of the Speckle mug' })
  await hurry(id)
  await act(id, 'messages', { text: 'Brighter' })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.status).toBe('proposed')
})

test('an answer or a new plan in a colleague’s chat needs approval before it costs credits', async () => {
  const shop = await openShopOf()
  const token = shop.signInAs('account-nils')
  const colleague = callsOf(shop, token)
  await shop.post('/api/settings/spend-approval', { ask: false }, token, 'PUT')
  const plansOf = async (id: string) => {
    await shop.hurry(id)
    return (await shop.read(id)).plans.map(({ status }) => status)
  }
  const afterAnswer = async ({ act }: typeof colleague) => {
    const { id } = await colleague.create({ request: 'A video of the Dusk lamp' })
    await shop.hurry(id)
    const messageId = (await shop.read(id)).messages.at(-1)?.id
    await act(id, 'answer', { messageId, text: 'Stay up late' })
    return plansOf(id)
  }
  const afterRetry = async ({ act }: typeof colleague) => {
    const request = `A video of the Dusk lamp. ${'Quiet and slow. '.repeat(12)}`
    const id = await shop.put('planning-failed', { email: 'nils@mail.example', request })
    await act(id, 'analysis/retry')
    return plansOf(id)
  }
  for (const planAfter of [afterAnswer, afterRetry]) {
    expect(await planAfter(colleague)).toEqual(['approved'])
    expect(await planAfter(shop)).toEqual(['proposed'])
  }
})

test('a message that orders nothing is answered, and a waiting plan keeps waiting', async () => {
  const { create, put, read, act, hurry } = await openShopOf()
  const { id: chat } = await create({ request: 'How much does a video cost?', autoExecute: true })
  await hurry(chat)
  expect(await read(chat)).toMatchObject({ plans: [], ticket: { autoExecute: false } })
  expect((await read(chat)).messages.at(-1)?.text).toContain('225 credits')

  const id = await put('plan', { request: 'A video of the Dusk lamp' })
  for (const text of ['looks good', 'Can you add rain?', 'How long will it take?']) {
    await act(id, 'messages', { text })
    await hurry(id)
    expect((await read(id)).plans.map(({ status }) => status)).toEqual(['proposed'])
  }
  await act(id, 'plan/approve')
  await act(id, 'execute')
  expect((await read(id)).ticket.execution.status).not.toBe('idle')
})

test.each([
  ['planning', 'Thanks!', 'idea'],
  ['planning', 'How long does it take?', 'idea'],
  ['planning', 'How much is that?', 'idea', 'credits'],
  ['planning', 'How are my ads doing?', 'idea', 'Your ads'],
  ['planning', 'Make it square', 'plan'],
  ['planning', 'Never mind', 'nothing'],
  ['done', 'How much is that?', 'plan', 'credits'],
  ['done', 'Add my dog', 'plan'],
  ['done', 'Never mind', 'nothing'],
  ['done', 'Is it ready?', 'plan', 'This plan has not started yet'],
])(
  'in a chat that is %s, “%s” right after an order leaves: %s',
  async (state, text, left, told = '') => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put(state, { request: 'A video of the Dusk lamp' })
    if (state === 'done') await act(id, 'messages', { text: 'Make it brighter' })
    await act(id, 'messages', { text })
    await hurry(id)
    const { plans, messages } = await read(id)
    const isAsked = messages.at(-1)?.question?.text.includes('idea')
    const isPlanned = plans.at(-1)?.status === 'proposed'
    expect(isPlanned ? 'plan' : isAsked ? 'idea' : 'nothing').toBe(left)
    expect(messages.map((message) => message.text)).toContainEqual(expect.stringContaining(told))
  },
)

test.each([
  ['done', 'Where is my video?', 'in your Library'],
  ['done', 'Can I download it?', 'in your Library'],
  ['done', 'Is it ready?', 'It is done'],
  ['plan', 'Is it ready?', 'has not started yet'],
  ['plan', 'Is it free?', '225 credits'],
  ['plan', 'How many credits left?', 'You have'],
  ['plan', 'Do I have enough credits for this?', '225 credits'],
  ['done', 'How many credits left?', 'You have'],
  ['done', 'Is the price in there anywhere?', 'Open it to see'],
  ['plan', 'Turn off my mug ad', 'in Campaigns'],
  ['done', 'Post it on Instagram', 'Upload to a campaign'],
  ['done', 'Can we run it as an ad?', 'Upload to a campaign'],
  ['done', 'Can we run it as an ad? What would that cost?', 'takes no credits'],
  ['done', 'I’d like to run this as an ad on Facebook. What would that cost?', 'takes no credits'],
])('in a chat that is %s, “%s” is answered with: %s', async (state, text, told) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put(state, { request: 'A video of the Dusk lamp' })
  const { plans } = await read(id)
  await act(id, 'messages', { text })
  await hurry(id)
  const now = await read(id)
  expect(now.messages.at(-1)?.text).toContain(told)
  expect(now.plans).toHaveLength(plans.length)
})

test.each([
  ['Hi, can you turn off my mug ad?', 'in Campaigns'],
  ['Turn the mug ad off', 'in Campaigns'],
  ['Put the mug video in a campaign', 'Upload to a campaign'],
  ['Put the mug video on Instagram', 'Upload to a campaign'],
  ['Turn off the lights in an ad for my mug', ''],
  ['Turn off my mug ad and make a video of the mug', ''],
  ['Put the mug in a video for Instagram', ''],
])('“%s” makes a new video only where it asks for one', async (request, told) => {
  const { create, read, hurry } = await openShopOf()
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  const { messages, plans } = await read(id)
  expect(plans).toHaveLength(told ? 0 : 1)
  expect(messages.at(-1)?.text ?? '').toContain(told)
})

test('after a question about the ads, the chat is still about its finished film', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'A video of the Dusk lamp' })
  const { plans } = await read(id)
  await act(id, 'messages', { text: 'How are my ads doing?' })
  await hurry(id)
  const now = await read(id)
  expect(now.messages.at(-1)?.text).toContain('Your ads')
  expect(now.plans).toEqual(plans)
})

test('a plan runs as it was shown when its product has changed only in details that no film shows', async () => {
  const { create, read, act, hurry, post, token } = await openShopOf()
  await post('/api/rules', { product: null, text: 'Videos are always square' }, token, 'PUT')
  const { id } = await create({ request: 'A video of the Dusk lamp that says “Hi”' })
  await hurry(id)
  const [plan] = (await read(id)).plans
  await act(id, 'messages', { text: 'How are my ads doing?' })
  await hurry(id)
  await post('/api/products/dusk-lamp', { category: 'lamps' }, token, 'PATCH')
  const { plans } = await act(id, 'plan/approve')
  expect(plans).toMatchObject([{ id: plan?.id, status: 'approved', planSteps: plan?.planSteps }])
})

test('the planner asks for an idea again when the operator dislikes the planned one', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('question', { request: 'A video of the Dusk lamp' })
  const reply = async (text: string) => {
    await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, text })
    await hurry(id)
    return (await read(id)).plans.at(-1)?.title
  }
  expect(await reply('You choose')).toBe('The room was fine')
  await act(id, 'messages', { text: 'I don’t like it' })
  await hurry(id)
  expect(await reply('Stay up late')).toBe('Stay up late')
})

test.each([
  ['planning', ['Never mind', 'A picture of the Speckle mug that says “Hello”'], 'speckle-mug'],
  ['done', ['A picture of the Speckle mug', 'Never mind', 'One more'], 'dusk-lamp'],
])(
  'in a chat that is %s, %j orders nothing that was taken back',
  async (state, texts, product_slug) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put(state, { request: 'Two videos of the Dusk lamp' })
    for (const text of texts) await act(id, 'messages', { text })
    await hurry(id)
    const steps = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
    expect(steps).toMatchObject([{ args: { product_slug, count: 1 } }])
  },
)

test.each([
  ['abort', {}],
  ['messages', { text: 'Never mind' }],
])('a stopped change to a plan does not come back with the next one: %s', async (action, body) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('plan', { request: 'A video of the Dusk lamp' })
  await act(id, 'messages', { text: 'Make it five videos' })
  await act(id, action, body)
  await hurry(id)
  await act(id, 'messages', { text: 'Brighter' })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject({
    count: 1,
    order: { takes: [{ wishes: { tone: 'light' } }] },
  })
})

test.each([
  ['abort', {}],
  ['messages', { text: 'Never mind' }],
])(
  'a stopped change to a finished video leaves the waiting plan open: %s',
  async (action, body) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put('done', { request: 'A video of the Dusk lamp' })
    const variantId = (await read(id)).ticket.variants.at(-1)?.id
    await act(id, 'messages', { text: 'A video of the Speckle mug' })
    await hurry(id)
    const messageId = (await read(id)).messages.at(-1)?.id
    await act(id, 'answer', { messageId, text: 'Stay up late' })
    await hurry(id)
    await act(id, 'messages', { text: 'Slower', quote: { variantId, version: 1 } })
    await act(id, action, body)
    await hurry(id)
    await act(id, 'messages', { text: 'Brighter' })
    await hurry(id)
    const { title, planSteps = [] } = (await read(id)).plans.at(-1) ?? {}
    expect(title).toBe('Stay up late')
    expect(planSteps.at(-1)?.args).toMatchObject({
      product_slug: 'speckle-mug',
      order: { takes: [{ wishes: { tone: 'light' } }] },
    })
  },
)

test.each([
  ['abort', {}],
  ['answer', { text: 'Never mind' }],
])(
  'an order that was stopped at its question does not come back with “One more”: %s',
  async (action, body) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put('done', { request: 'A video of the Dusk lamp' })
    await act(id, 'messages', { text: 'A picture of the Speckle mug' })
    await hurry(id)
    await act(id, action, { messageId: (await read(id)).messages.at(-1)?.id, ...body })
    await act(id, 'messages', { text: 'One more' })
    await hurry(id)
    const { willDo } = (await read(id)).plans.at(-1) ?? {}
    expect(willDo).toBe('Makes 1 video of the Dusk lamp.')
  },
)

test.each([
  ['One more', 'Makes 1 video of the Dusk lamp.'],
  ['And one of the Speckle mug', 'Makes 1 video of the Speckle mug.'],
  ['Brighter', 'Makes 2 videos of the Dusk lamp (brighter).'],
])(
  'after the first order of a chat was stopped, “%s” continues with its subject alone',
  async (text, willDo) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put('planning-stopped', { request: 'Two videos of the Dusk lamp' })
    await act(id, 'messages', { text })
    await hurry(id)
    expect((await read(id)).plans).toMatchObject([{ willDo }])
  },
)

test('a change of a finished video says that it drops an order that had no plan yet', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'A video of the Dusk lamp' })
  const variantId = (await read(id)).ticket.variants.at(-1)?.id
  await act(id, 'messages', { text: 'A video of the Speckle mug' })
  await act(id, 'messages', { text: 'Slower', quote: { variantId, version: 1 } })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.brief).toContain('What you asked for before is dropped.')
})

test.each([
  ['plan', true],
  ['done', false],
])('in the state “%s”, an order for something new drops a plan: %s', async (state, isDropped) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put(state, { request: 'A video of the Dusk lamp' })
  await act(id, 'messages', { text: 'A picture of my scarf that says “Hello”' })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
  await hurry(id)
  const { title, brief } = (await read(id)).plans.at(-1) ?? {}
  expect(title).toBe('Hello')
  expect(brief?.includes('is dropped')).toBe(isDropped)
})

test('a stopped run gives its credits back for a new plan, also when “Thanks!” follows at once', async () => {
  const { put, act, hurry, control, service } = await openShopOf()
  const balance = () => creditsOf(service.store, 'organization-paying').balance
  const before = balance()
  const id = await put('approved', { request: 'A video of the Dusk lamp' })
  await act(id, 'execute')
  await control('tickets/hurry', { ticket: id, moves: 2 })
  await act(id, 'abort')
  expect(balance()).toBeLessThan(before)
  await act(id, 'messages', { text: 'Start over with a picture that says “Hello”' })
  await act(id, 'messages', { text: 'Thanks!' })
  await hurry(id)
  expect(balance()).toBe(before)
})

test('a plan that replaces stopped work waits, and says that the drawings stay paid', async () => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  const id = await put('approved', { request: 'A video of the Dusk lamp' })
  await act(id, 'execute')
  await hurry(id)
  await act(id, 'abort')
  await post('/api/settings/spend-approval', { ask: false }, token, 'PUT')
  await act(id, 'messages', { text: 'A picture that says “Hello” instead' })
  await hurry(id)
  expect((await read(id)).plans.at(-1)).toMatchObject({
    status: 'proposed',
    brief: expect.stringContaining('What was drawn for it stays paid.'),
  })
})

test.each([
  ['plan', 'What does it cost?'],
  ['plan', 'Never mind'],
  ['question', 'Never mind'],
  ['question', 'For our regulars\nNever mind'],
  ['question', 'How much is it?'],
  ['question', 'None of these'],
  ['question', 'Nope, don’t like any of these'],
  ['question', 'Not the idea with the sun'],
  ['question', 'Can it be funny?'],
  ['question', 'Just add confetti'],
  ['planning-stopped', 'Never mind'],
  ['planning-stopped', 'Looks good'],
  ['not-finished', 'Thanks'],
  ['not-finished', 'Ok'],
  ['paused', 'Continue'],
  ['done', '👍'],
  ['done', 'I don’t like it'],
  ['done', 'Thanks! Happy new year!'],
  ['done', 'Now one of the mug that says “Hi”, with the first one’s music'],
])('in the state “%s”, “%s” spends nothing, also without approvals', async (state, text) => {
  const { put, read, act, hurry, post, token, service } = await openShopOf()
  const balance = () => creditsOf(service.store, 'organization-paying').balance
  const id = await put(state, { request: 'A video of the Dusk lamp' })
  await post('/api/settings/spend-approval', { ask: false }, token, 'PUT')
  const before = balance()
  const asked = (await read(id)).messages.at(-1)
  if (state === 'question') await act(id, 'answer', { messageId: asked?.id, text })
  else await act(id, 'messages', { text })
  await hurry(id)
  expect(balance()).toBe(before)
})

test('“Never mind” is not used as the idea of a video that is ordered after all', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('question', { request: 'A video of the Dusk lamp' })
  const messageId = (await read(id)).messages.at(-1)?.id
  await act(id, 'answer', { messageId, text: 'Never mind' })
  await act(id, 'messages', { text: 'OK, make the video' })
  await hurry(id)
  expect((await read(id)).plans.map((plan) => plan.title)).toEqual(['The room was fine'])
})

test.each([
  ['plan', 'messages'],
  ['question', 'answer'],
  ['results', 'round/read'],
])(
  'in the state “%s”, a question about ads is answered and changes no plan or result',
  async (state, to) => {
    const { put, read, post, token, hurry } = await openShopOf()
    const id = await put(state, { request: 'A video of the Dusk lamp' })
    const before = await read(id)
    const messageId = before.messages.at(-1)?.id
    const text = 'How much did I spend on ads last week?'
    await post(
      `/api/tickets/${id}/${to}`,
      { text, ...(state === 'question' && { messageId }) },
      token,
    )
    await hurry(id)
    const { messages, plans, ticket } = await read(id)
    const told = messages.slice(before.messages.length - 1).map((message) => message.text)
    expect(told).toContainEqual(expect.stringMatching(/^You spent \*\*\$/))
    expect(plans).toEqual(before.plans.map((plan) => ({ ...plan, requestId: expect.any(String) })))
    expect(ticket.variants).toEqual(before.ticket.variants)
  },
)

test.each([
  'How did Gift boxes do?',
  'How much did I spend on Gift boxes last week?',
  'Which ad of Bath and kitchen sells best?',
])('“%s” gets the same answer in a chat as on the page Data', async (question) => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  const id = await put('plan', { request: 'A video of the Dusk lamp' })
  await act(id, 'messages', { text: question })
  await hurry(id)
  const asked = { range: 'last_30d', attribution: 'click_7d', compare: 'period', question }
  const { text } = await post('/api/meta/ask', asked, token)
  const [told = ''] = text.split(' The chart')
  const texts = (await read(id)).messages.map((message) => message.text)
  expect(texts).toContainEqual(expect.stringContaining(told))
})

test('a question about a campaign lists the ads of that campaign alone', async () => {
  const { create, read, act, hurry } = await openShopOf()
  const { id } = await create({ request: 'How did Gift boxes do?' })
  await hurry(id)
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  const { result } = (await read(id)).ticket.execution
  const [{ ads }] = z
    .tuple([z.object({ ads: z.array(z.object({ campaign: z.string() })).min(1) })])
    .parse(result?.results)
  expect(new Set(ads.map(({ campaign }) => campaign))).toEqual(new Set(['Gift boxes']))
})

test('an order after a question about ads makes only what it names', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'A video of the Dusk lamp' })
  await act(id, 'messages', { text: 'How did my ads do last week?' })
  await hurry(id)
  await act(id, 'messages', { text: 'And now two pictures of the same' })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
  await hurry(id)
  expect((await read(id)).ticket.params).toMatchObject({ media: 'image', count: 2 })
})

test.each([
  [false, 'already paid for'],
  [true, '**225 credits** again'],
])(
  'continuing a stopped run, archived before: %s, is answered with “%s”',
  async (wasAway, told) => {
    const { put, read, act, hurry, post, control, token } = await openShopOf()
    const id = await put('approved', { request: 'A video of the Dusk lamp' })
    await act(id, 'execute')
    await control('tickets/hurry', { ticket: id, moves: 2 })
    await act(id, 'pause')
    for (const move of wasAway ? ['archive', 'restore'] : []) {
      const { revision } = (await read(id)).ticket
      await post(`/api/tickets/${id}/${move}`, { revision }, token)
    }
    await act(id, 'messages', { text: 'Go on' })
    await hurry(id)
    expect((await read(id)).messages.at(-1)?.text).toContain(told)
  },
)

test.each([
  'Two videos of the Hearth candle',
  'A video of the Hearth candle and a video of the Speckle mug',
])('the cost of “%s” leaves out the key frame that got no video', async (request) => {
  const { put, board, read, act, hurry } = await openShopOf()
  const id = await put('approved', { request })
  const { jobs } = (await act(id, 'execute')).ticket
  await hurry(id)
  const cards = await board()
  // Each product has a job of its own.
  const runs = jobs.flatMap(({ remoteId }) =>
    cards.flatMap((card) => (card.remoteId === remoteId ? card.id : [])),
  )
  const [first = id, last = id] = runs
  await act(first, 'variants/skip', { variantIds: waiting(await read(first)).slice(0, 1) })
  await act(last, 'variants/approve', { variantIds: waiting(await read(last)) })
  await hurry(id)
  await act(last, 'variants/approve', { variantIds: waiting(await read(last)) })
  await act(id, 'messages', { text: 'What did this cost?' })
  await hurry(id)
  expect((await read(id)).messages.at(-1)?.text).toContain('**225 credits**')
})

test.each([
  // The shop has a film of the first idea already.
  ['You choose', 'The room was fine'],
  ['The second one', 'The sun clocks off, without words'],
  ['Stay up late', 'Stay up late'],
  ['Slower mornings', 'Slower mornings'],
  ['I don’t need the big light', 'I don’t need the big light'],
  // These are not questions, because the verb does not come first.
  ['When the lights go out', 'When the lights go out'],
  ['Why nobody sleeps', 'Why nobody sleeps'],
])('asked for an idea, “%s” means “%s”', async (text, title) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('question', { request: 'A video of the Dusk lamp' })
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, text })
  await hurry(id)
  expect((await read(id)).plans.map((plan) => plan.title)).toEqual([title])
})

test.each([0, 1, 2])(
  'the offered idea %i can be chosen, even if the video has to be dark',
  async (at) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put('question', { request: 'A video of the Dusk lamp, for dark evenings' })
    const asked = (await read(id)).messages.at(-1)
    const option = asked?.question?.options[at]
    await act(id, 'answer', { messageId: asked?.id, selectedOptionIds: [option?.id] })
    await hurry(id)
    expect((await read(id)).plans.map(({ title }) => title)).toEqual([option?.label])
  },
)

test('an idea without words still has none when its video is made to order', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('question', { request: 'A video of the Dusk lamp, for dark evenings' })
  const asked = (await read(id)).messages.at(-1)
  const wordless = asked?.question?.options.find(({ label }) => label.endsWith('without words'))
  await act(id, 'answer', { messageId: asked?.id, selectedOptionIds: [wordless?.id] })
  await hurry(id)
  const plan = (await read(id)).plans.at(-1)
  const takes = [{ name: wordless?.label, wishes: { lines: [] } }]
  expect(plan?.planSteps.at(-1)?.args).toMatchObject({ order: { takes } })
})

test.each([
  ['Make two, please', '2 videos of the Potted fern.'],
  ['And a picture too', '1 video of the Potted fern and 1 picture of the Potted fern.'],
  ['And one for the mug too', '1 video of the Potted fern and 1 video of the Speckle mug.'],
])(
  'after a plan for a product that was chosen but not named, “%s” makes %s',
  async (text, makes) => {
    const { create, read, act, hurry } = await openShopOf()
    const { id } = await create({
      request: 'It says “You did not forget”.\n\nProduct: Potted fern (slug potted-fern)',
      chatProduct: { product: 'potted-fern', productName: 'Potted fern' },
    })
    await hurry(id)
    await act(id, 'messages', { text })
    await hurry(id)
    expect((await read(id)).plans.at(-1)?.willDo).toBe(`Makes ${makes}`)
  },
)

test('the price of a product that was chosen but not named is not that of the next product', async () => {
  const { create, read, act, hurry } = await openShopOf()
  const { id } = await create({
    request: 'It says “You did not forget”, $18.\n\nProduct: Potted fern (slug potted-fern)',
    chatProduct: { product: 'potted-fern', productName: 'Potted fern' },
  })
  await hurry(id)
  await act(id, 'messages', { text: 'And one for the mug too' })
  await hurry(id)
  const making = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
  expect(making?.map(({ args }) => args.shown)).toMatchObject([{ price: '$18' }, { price: '$22' }])
})

test.each([
  ['The first one, but shorter', '1 video of the Potted fern.'],
  ['And one for the mug too', '1 video of the Potted fern and 1 video of the Speckle mug.'],
])('as an idea for a product that was chosen but not named, “%s” makes %s', async (text, makes) => {
  const { create, read, act, hurry } = await openShopOf()
  const { id } = await create({
    request: 'Product: Potted fern (slug potted-fern)',
    chatProduct: { product: 'potted-fern', productName: 'Potted fern' },
  })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, text })
  await hurry(id)
  const [plan] = (await read(id)).plans
  expect(plan).toMatchObject({
    willDo: `Makes ${makes}`,
    brief: expect.not.stringContaining('cannot follow'),
  })
})

test.each([
  ['One for the mug and one for the lamp', '1 video of the Dusk lamp'],
  ['The mug, and a picture of the lamp', '1 picture of the Dusk lamp'],
])('asked which product, “%s” makes a video of the mug and %s', async (text, other) => {
  const { create, read, act, hurry } = await openShopOf()
  const { id } = await create({ request: 'A video, please' })
  await hurry(id)
  const answer = async (given: object) => {
    await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, ...given })
    await hurry(id)
  }
  await answer({ text })
  await answer({ skip: true })
  const makes = `Makes 1 video of the Speckle mug and ${other}.`
  expect((await read(id)).plans.map(({ willDo }) => willDo)).toEqual([makes])
})

test.each([
  ['A video of the Dusk lamp', 'Make it square', '1 video of the Dusk lamp', { shape: '1:1' }],
  ['A video of the Dusk lamp', 'Now one for the mug too', 'lamp and 1 video of the Speckle', {}],
  ['Two videos of the Dusk lamp', 'A picture instead', '1 picture of the Dusk lamp', {}],
  ['A video', 'Two square ones of the mug', '2 videos of the Speckle mug', { shape: '1:1' }],
  [
    'A video of the Dusk lamp',
    'It costs $19 now',
    '1 video of the Dusk lamp',
    { takes: [{ script: expect.stringMatching(/Dusk lamp, \$19\.$/) }] },
  ],
  [
    'A picture of the Dusk lamp',
    'Mother’s Day',
    '1 picture of the Dusk lamp',
    { takes: [{ wishes: { lines: ['Mother’s Day'] } }] },
  ],
])(
  'in answer to a question about “%s”, “%s” is an order, not the first line of a film',
  async (request, text, makes, order) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put('question', { request })
    const asked = (await read(id)).messages.at(-1)
    const [item] = asked?.question?.questions ?? []
    const given = item ? { answers: [{ questionId: item.id, text }] } : { text }
    await act(id, 'answer', { messageId: asked?.id, ...given })
    await hurry(id)
    const next = (await read(id)).messages.at(-1)
    if (next?.question) await act(id, 'answer', { messageId: next.id, skip: true })
    await hurry(id)
    const [plan] = (await read(id)).plans
    expect(plan?.willDo).toContain(makes)
    expect(plan?.inYourWords).toEqual([])
    expect(plan?.planSteps.at(-1)?.args.order ?? {}).toMatchObject(order)
  },
)

test('a ready idea chosen for Valentine’s Day gets a line about it', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const request = 'A video of the Hearth candle for Valentine’s Day'
  const id = await put('question', { request })
  const messageId = (await read(id)).messages.at(-1)?.id
  await act(id, 'answer', { messageId, text: 'October in a jar' })
  await hurry(id)
  const [plan] = (await read(id)).plans
  expect(plan).toMatchObject({
    title: 'October in a jar',
    brief: expect.stringContaining('For somebody you like. Cedar shavings'),
  })
})

test.each([
  ['What does it cost?', '225 credits'],
  ['What is the difference between them?', '**The sun clocks off, without words**'],
])('“%s” is answered, and the planner’s own question still waits', async (text, told) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('question', { request: 'A video of the Dusk lamp' })
  const asked = (await read(id)).messages.at(-1)
  await act(id, 'answer', { messageId: asked?.id, text })
  const { messages } = await read(id)
  expect(messages.at(-2)?.text).toContain(told)
  expect(messages.at(-1)?.id).toBe(asked?.id)
  await act(id, 'answer', { messageId: asked?.id, skip: true })
  await hurry(id)
  expect((await read(id)).plans).toHaveLength(1)
})

test.each([
  ['“Why wait for summer?”', 'waiting_review'],
  ['Which one is best?', 'idle'],
])(
  'without approvals, the answer %s to the question for an idea leads to the state “%s”',
  async (text, status) => {
    const { put, read, act, hurry, post, token } = await openShopOf()
    const id = await put('question', { request: 'A video of the Dusk lamp' })
    await post('/api/settings/spend-approval', { ask: false }, token, 'PUT')
    await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, text })
    await hurry(id)
    expect((await read(id)).ticket.execution.status).toBe(status)
  },
)

test('a question in one field of a form keeps the answers in the others', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('question', { request: 'Two videos of the Dusk lamp' })
  const answers = [
    { questionId: 'idea', text: 'Stay up late' },
    { questionId: 'audience', text: 'Who buys it most?' },
  ]
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, answers })
  await hurry(id)
  const [plan] = (await read(id)).plans
  expect(JSON.stringify(plan)).toContain('Stay up late')
  expect(JSON.stringify(plan)).not.toContain('Who buys')
})

test.each([
  ['no logo please', null],
  ['Yes, ours', undefined],
])('“%s” answers whether the videos show the logo', async (text, logo) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('question', { request: 'Two videos of the Dusk lamp' })
  const asked = (await read(id)).messages.at(-1)
  const question = asked?.question?.questions?.find(({ id }) => id === 'logo')
  expect(question?.allowFreeText).toBe(true)
  await act(id, 'answer', { messageId: asked?.id, answers: [{ questionId: 'logo', text }] })
  await hurry(id)
  const [plan] = (await read(id)).plans
  expect(plan?.inYourWords).toEqual([text])
  const photo = expect.any(String)
  expect(plan?.planSteps.at(-1)?.args.shown).toEqual({
    name: 'Dusk lamp',
    price: '$118',
    photo,
    logo,
  })
})

test('a picture shows the quoted words of its idea, and the plan mentions them once', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const planAfter = async (answer: object) => {
    const id = await put('question', { request: 'A picture of the Speckle mug' })
    await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, ...answer })
    await hurry(id)
    return (await read(id)).plans[0]?.brief
  }
  const text = 'in the morning sun, with the words "Slow mornings"'
  const about = 'Stoneware with a handle for a whole hand.'
  expect(await planAfter({ text })).toBe(`It says “Slow mornings”. ${about}`)
  expect(await planAfter({ skip: true })).toBe(about)
})

test.each(['It’s a new one', 'None of these', 'No, none of these'])(
  'the answer “%s” makes a single video, of none of the offered products',
  async (text) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put('question', { request: 'A video' })
    for (const answer of [{ text }, { skip: true }]) {
      await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, ...answer })
      await hurry(id)
    }
    const [plan] = (await read(id)).plans
    expect(plan?.planSteps.at(-1)?.args).toMatchObject({ count: 1, product_slug: null })
  },
)

test('a photo sent on request shows the product in question, whatever its file is called', async () => {
  const { put, read, act, hurry, upload } = await openShopOf()
  const id = await put('question', { request: 'A video' })
  const photo = await upload('salon.png', 'image/png')
  const attachmentIds = [photo.id]
  for (const answer of [
    { text: 'The color package, it’s new' },
    { answers: [{ questionId: 'picture', attachmentIds }], attachmentIds },
    { skip: true },
  ]) {
    await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, ...answer })
    await hurry(id)
  }
  const shown = (await read(id)).plans[0]?.planSteps.at(-1)?.args.shown
  expect(shown).toMatchObject({ name: 'Color package', photo: expect.stringContaining(photo.id) })
})

test.each(['You choose', 'None, surprise me'])(
  '“%s” leaves the product to the planner, who names it and charges nothing',
  async (text) => {
    const { put, read, act, hurry, post, token } = await openShopOf()
    await post('/api/settings/spend-approval', { ask: false }, token, 'PUT')
    const id = await put('question', { request: 'A video' })
    await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, text })
    await hurry(id)
    const { plans, ticket } = await read(id)
    expect(plans.map(({ brief }) => brief)).toEqual([expect.stringMatching(/^I chose the Hearth/)])
    expect(ticket.execution.status).toBe('idle')
  },
)

test.each([
  ['planning', 'A logo for my shop', /^I make no logos.* Tell me what to make/],
  ['planning', 'A poster for the window', /^I make no posters.* Which product/],
  ['plan', 'Make a logo too', /^I make no logos/],
  ['plan', 'A poster as well', /^I make no posters/],
  ['done', 'Now design a logo', /^I make no logos/],
  ['done', 'I need a poster of it', /^I make no posters/],
])('in the state “%s”, “%s” is answered with what is not made here', async (state, text, told) => {
  const { put, read, act, hurry } = await openShopOf()
  const isNew = state === 'planning'
  const id = await put(state, { request: isNew ? text : 'A video of the Dusk lamp' })
  if (!isNew) await act(id, 'messages', { text })
  await hurry(id)
  const { messages, plans } = await read(id)
  const last = messages.at(-1)
  const said = last?.role === 'agent' ? (last.text ?? last.question?.text) : plans.at(-1)?.brief
  expect(said).toMatch(told)
})

test('a plan that is changed still shows its product, though that was deleted meanwhile', async () => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  const id = await put('plan', { request: 'A video of the Dusk lamp' })
  await post('/api/products/dusk-lamp', undefined, token, 'DELETE')
  await act(id, 'messages', { text: 'Brighter' })
  await hurry(id)
  const args = (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args
  expect(args).toMatchObject({ shown: { name: 'Dusk lamp', photo: expect.any(String) } })
})

test('a plan runs although its product was deleted meanwhile', async () => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  const id = await put('plan', { request: 'A video of the Dusk lamp' })
  await post('/api/products/dusk-lamp', undefined, token, 'DELETE')
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  const { plans, ticket } = await read(id)
  expect(ticket.variants.map(({ name }) => name)).toEqual([plans[0]?.title])
})

test.each([
  ['plan', 'Use this photo', 'photo'],
  ['plan', 'Use this photo, with our logo at the end', 'photo'],
  ['plan', 'With our logo, and this is the lamp', 'photo'],
  ['plan', 'Add our logo', 'logo'],
  ['plan', 'Can you add our new logo?', 'logo'],
  ['plan', 'The logo is missing', 'logo'],
  ['plan', 'The logo is wrong, use this one', 'logo'],
  ['plan', 'It looks like that now, and no logo please', 'photo'],
  ['done', 'Thanks! Could you add our logo?', 'logo'],
  ['done', 'Add our logo and make it brighter', 'logo'],
])('in the state “%s”, “%s” uses the attached picture as a %s', async (state, text, place) => {
  const { put, read, act, hurry, upload } = await openShopOf()
  const id = await put(state, { request: 'A video and a picture of the Dusk lamp' })
  const photo = await upload('IMG_1.png', 'image/png')
  await act(id, 'messages', { text, attachmentIds: [photo.id] })
  await hurry(id)
  const { plans, ticket } = await read(id)
  const [video] = plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid') ?? []
  expect(video?.args).toMatchObject({ shown: { [place]: expect.stringContaining(photo.id) } })
  const key = place === 'photo' ? photo.id : null
  expect(ticket.photoProducts?.at(-1)).toMatchObject({ key, product: 'dusk-lamp' })
})

test('after the answer “Later”, the logo can still be sent once there is a plan', async () => {
  const { put, read, act, hurry, upload } = await openShopOf()
  const id = await put('question', { request: 'Two videos of the Dusk lamp' })
  const answers = [{ questionId: 'logo', text: 'Later' }]
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, answers })
  await hurry(id)
  const logo = await upload('IMG_1.png', 'image/png')
  await act(id, 'messages', { text: 'Add our logo', attachmentIds: [logo.id] })
  await hurry(id)
  const args = (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args
  expect(args).toMatchObject({ shown: { logo: expect.stringContaining(logo.id) } })
})

test('an attached logo is not taken for the product, so the planner asks for one', async () => {
  const { create, read, hurry, upload } = await openShopOf()
  const logo = await upload('IMG_1.png', 'image/png')
  const { id } = await create({
    request: 'Here’s our logo, a video please',
    attachmentIds: [logo.id],
  })
  await hurry(id)
  expect((await read(id)).messages.at(-1)?.question?.text).toMatch('Which product')
})

test.each([
  ['plan', 'For the mug', ['speckle-mug'], ''],
  ['plan', 'Use this photo', [], 'What does your photo show?'],
  ['done', 'Use this photo for the mug', ['speckle-mug'], ''],
  ['done', 'Use this photo', [], 'I cannot tell which product your photo shows'],
])(
  'in the state “%s”, “%s” with two products puts a photo on %j',
  async (state, text, shown, told) => {
    const { put, read, act, hurry, upload } = await openShopOf()
    const request = 'A video of the Dusk lamp and a picture of the Speckle mug'
    const id = await put(state, { request })
    const photo = await upload('IMG_1.png', 'image/png')
    await act(id, 'messages', { text, attachmentIds: [photo.id] })
    await hurry(id)
    const { plans, messages } = await read(id)
    const { planSteps = [], brief } = plans.at(-1) ?? {}
    const on = planSteps.filter(({ args }) => JSON.stringify(args).includes(photo.id))
    expect(on.map(({ args }) => args.product_slug)).toEqual(shown)
    const { text: said, question } = messages.at(-1) ?? {}
    expect(`${brief} ${said} ${question?.text}`).toContain(told)
  },
)

test.each(['answer', 'photo-product'])(
  'each of two products is made from the photo that shows it, after the call “%s”',
  async (call) => {
    const { put, read, act, hurry, upload } = await openShopOf()
    const id = await put('plan', { request: 'A video of the Dusk lamp and one of the Speckle mug' })
    const photos = [
      { key: (await upload('IMG_1.png', 'image/png')).id, product: 'speckle-mug', text: 'The mug' },
      { key: (await upload('IMG_2.png', 'image/png')).id, product: 'dusk-lamp', text: 'The lamp' },
    ]
    await act(id, 'messages', { text: 'Use these', attachmentIds: photos.map(({ key }) => key) })
    await hurry(id)
    const isAnswer = call === 'answer'
    const answers = photos.map(({ key, text }) => ({
      questionId: `photo ${key}`,
      ...(isAnswer ? { text } : { selectedOptionIds: ['reference'] }),
    }))
    await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, answers })
    await hurry(id)
    // The first choice was a slip.
    const choices = photos.slice(0, 1).map((photo) => ({ ...photo, product: 'dusk-lamp' }))
    for (const { key, product, text } of isAnswer ? [] : [...choices, ...photos]) {
      await act(id, call, { key, product, productName: text })
    }
    const making = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
    expect(making?.map(({ args }) => args.shown)).toMatchObject(
      photos.toReversed().map(({ key }) => ({ photo: expect.stringContaining(key) })),
    )
  },
)

test('“one of the mug, one for Stories” asks for two videos of the mug', async () => {
  const { create, read, act, hurry } = await openShopOf()
  const { id } = await create({ request: 'Two videos: one of the Speckle mug, one for Stories' })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
  await hurry(id)
  const making = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
  expect(making?.map(({ args }) => args.product_slug)).toEqual(['speckle-mug', 'speckle-mug'])
})

test.each([
  ['A video of my scarf and one of the lamp', 'Scarf'],
  ['A video of the lamp and one of this scarf', 'Scarf'],
  ['A video of the Dusk lamp and also one of my scarf', 'Scarf'],
  ['A video of this and one of the lamp', 'Made for you'],
  ['Two videos, one of the Dusk lamp and one of this', 'Made for you'],
  ['This and the lamp', 'Made for you'],
])(
  '“%s” films the lamp from the shop’s photo, and “%s” from the one sent',
  async (request, name) => {
    const { create, read, act, hurry, upload } = await openShopOf()
    const { id: photo } = await upload('IMG_1.png', 'image/png')
    const { id } = await create({ request, attachmentIds: [photo] })
    await hurry(id)
    await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
    for (const text of ['', 'Make them square']) {
      if (text) await act(id, 'messages', { text })
      await hurry(id)
      const making = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
      const shown = new Map(
        making?.map(({ args }) => [args.product_slug, JSON.stringify(args.shown)]),
      )
      expect(shown.size).toBe(2)
      expect(shown.get('dusk-lamp')).not.toContain(photo)
      shown.delete('dusk-lamp')
      expect([...shown.values()]).toEqual([expect.stringMatching(`${name}.*${photo}`)])
    }
  },
)

test.each([
  ['Something new', ['Made for you, on it', 'Dusk lamp']],
  ['My new scarf', ['Scarf, on it', 'Dusk lamp']],
  ['Dusk lamp', ['Dusk lamp, on it', 'Dusk lamp, on it']],
  ['Something to go by', ['Dusk lamp', 'Dusk lamp']],
  // Asks for something instead of answering.
  ['Make them square', ['Made for you, on it', 'Dusk lamp']],
])(
  'if the photo beside “A video of it and one of the lamp” is called “%s”, the videos are of %j',
  async (said, made) => {
    const { create, read, act, hurry, upload } = await openShopOf()
    const { id: photo } = await upload('IMG_1.png', 'image/png')
    const request = 'A video of it and one of the lamp'
    // The message box marks the first photo of a new chat as the product.
    const attachmentRoles = { [photo]: 'product' }
    const { id } = await create({ request, attachmentIds: [photo], attachmentRoles })
    await hurry(id)
    let last = (await read(id)).messages.at(-1)
    const [item] = last?.question?.questions ?? []
    const option = item?.options.find(({ label }) => label === said)
    const given = option ? { selectedOptionIds: [option.id] } : { text: said }
    const answers = [{ questionId: item?.id, ...given }]
    await act(id, 'answer', { messageId: last?.id, answers })
    await hurry(id)
    last = (await read(id)).messages.at(-1)
    if (last?.question) await act(id, 'answer', { messageId: last.id, skip: true })
    await hurry(id)
    const making = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
    const shown = making?.flatMap(({ args }) => {
      const { name, photo: seen } = ShownSchema.parse(args.shown)
      const video = seen.includes(photo) ? `${name}, on it` : name
      return Array.from({ length: Number(args.count) }, () => video)
    })
    expect(shown).toEqual(made)
  },
)

test('of two films, the one of something new first shows its photo and asks what it is', async () => {
  const { create, read, act, hurry, upload, board } = await openShopOf()
  const { id: photo } = await upload('IMG_1.png', 'image/png')
  const request = 'A video of this and one of the lamp'
  const { id } = await create({ request, attachmentIds: [photo] })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
  await hurry(id)
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  const samples = (await board()).flatMap(({ variants }) =>
    variants.filter(({ step, ticketId }) => step === 'product_samples' && ticketId.startsWith(id)),
  )
  expect(samples).toMatchObject([{ url: expect.stringContaining(photo) }])
})

test.each([
  ['A video of the lamp and one of the mug', ['IMG_1.png'], 'What does your photo show?'],
  ['A video of this and one of the lamp', [], 'Which product is this for?'],
  ['A video of this and one of the lamp', ['IMG_1.png'], 'Which idea fits this video?'],
  ['A video of it and one of the lamp', ['IMG_1.png'], 'What does your photo show?'],
  ['Two videos, one for the Dusk lamp', ['IMG_1.png'], 'What does your photo show?'],
])(
  'with plans that start unasked, “%s” with %j costs nothing yet',
  async (request, files, asked) => {
    const { create, read, act, hurry, upload, post, token, service } = await openShopOf()
    await post('/api/settings/spend-approval', { ask: false }, token, 'PUT')
    const attachmentIds = await Promise.all(
      files.map(async (name) => (await upload(name, 'image/png')).id),
    )
    const { balance } = creditsOf(service.store, 'organization-paying')
    const { id } = await create({ request, attachmentIds })
    await hurry(id)
    let last = (await read(id)).messages.at(-1)
    expect(last?.question?.text).toBe(asked)
    while (last?.question) {
      await act(id, 'answer', { messageId: last.id, skip: true })
      await hurry(id)
      last = (await read(id)).messages.at(-1)
    }
    expect((await read(id)).plans.at(-1)?.status).toBe('proposed')
    expect(creditsOf(service.store, 'organization-paying').balance).toBe(balance)
  },
)

test.each<[string, string[], string[], string?]>([
  ['plan', ['Use this photo'], ['the lamp on it']],
  ['plan', ['And one of this'], ['the lamp', 'something new on it']],
  ['plan', ['Now one of my scarf'], ['something new on it']],
  ['plan', ['And one of this', 'Only the lamp'], ['the lamp']],
  ['plan', ['And one of this', 'Without the lamp'], ['something new on it']],
  ['plan', ['And one of my scarf', 'The scarf costs $32'], ['the lamp', 'something new on it']],
  ['done', ['And one of this'], ['something new on it']],
  ['done', ['And one of this'], ['something new on it'], 'image'],
])(
  'after an ad for the lamp (%s), a photo with %j leads to ads for %j',
  async (state, texts, made, media = 'video') => {
    const { put, read, act, hurry, upload } = await openShopOf()
    const id = await put(state, { request: `One ${media} of the Dusk lamp` })
    const { id: photo } = await upload('IMG_1.png', 'image/png')
    for (const text of texts) {
      await act(id, 'messages', { text, attachmentIds: text === texts[0] ? [photo] : [] })
      await hurry(id)
      const asked = (await read(id)).messages.at(-1)
      if (asked?.question) await act(id, 'answer', { messageId: asked.id, skip: true })
      await hurry(id)
    }
    const making = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
    const shown = making?.map(({ args }) => {
      const product = args.product_slug === 'dusk-lamp' ? 'the lamp' : 'something new'
      return JSON.stringify(args.shown).includes(photo) ? `${product} on it` : product
    })
    expect(shown).toEqual(made)
    expect(making?.map(({ args }) => args.media)).toEqual(made.map(() => media))
  },
)

test('the planner asks what several photos show, and guesses for a single one', async () => {
  const { create, read, act, hurry, upload } = await openShopOf()
  const ids: string[] = []
  for (const name of ['bowl.png', 'shelf.png', 'ana.png']) {
    ids.push((await upload(name, 'image/png')).id)
  }
  const [bowl = '', shelf = '', ana = ''] = ids
  const body = { request: 'A video of this', attachmentIds: ids }
  const { id } = await create({ ...body, attachmentRoles: { [bowl]: 'product' } })
  const roles = async (chat: string) =>
    (await read(chat)).messages[0]?.attachments.map(({ role, roleText, roleGuessed }) =>
      [role, roleText, roleGuessed && 'guessed'].filter(Boolean).join(' '),
    )
  expect(await roles(id)).toEqual(['product', '', ''])
  await hurry(id)

  const asked = (await read(id)).messages.at(-1)
  expect(asked?.question?.questions?.map(({ photo }) => photo?.key)).toEqual([shelf, ana])
  const [first, second] = asked?.question?.questions ?? []
  const answers = [
    { questionId: first?.id, text: 'Where it stands' },
    { questionId: second?.id, selectedOptionIds: ['person'] },
  ]
  await act(id, 'answer', { messageId: asked?.id, answers })
  await hurry(id)
  const idea = (await read(id)).messages.at(-1)
  await act(id, 'answer', { messageId: idea?.id, skip: true })
  await hurry(id)
  expect(await roles(id)).toEqual(['product', 'other Where it stands', 'person'])

  const lone = await create({ ...body, attachmentIds: [ana], autoExecute: true })
  await hurry(lone.id)
  expect(await roles(lone.id)).toEqual(['product guessed'])
  // The shop does not list the product, so the sample is the attached photo.
  const [sample] = (await read(lone.id)).ticket.variants
  expect(sample?.url).toBe((await read(lone.id)).messages[0]?.attachments[0]?.url)
})

test('“The same” repeats an order including what was changed in its plan', async () => {
  const { create, read, act, hurry } = await openShopOf()
  const { id } = await create({ request: 'A picture of the Speckle mug that says “Hi”, square' })
  await hurry(id)
  await act(id, 'messages', { text: 'It costs $12' })
  await hurry(id)
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await act(id, 'messages', { text: 'The same for the Dusk lamp, $90' })
  await hurry(id)
  const plan = (await read(id)).plans.at(-1)
  expect(plan?.brief).toMatch(/^It says “Hi” “\$90”/)
  expect(plan?.planSteps.at(-1)?.args).toMatchObject({ order: { shape: '1:1' } })
})

import { LibraryItemSchema } from '@plivan/contract/records/library.ts'
import { expect, test } from 'vitest'
import { drawnFrom } from '../media/made/made-files.ts'
import { nameInAddress } from '../media/public-files.ts'
import { OrderSchema } from '../orders/order.ts'
import { openShopOf, readAs, waiting } from '../testing/open-shop.ts'

const REQUEST = { request: 'A video of the Dusk lamp' }

test('a question about a finished video is answered once, and needs no plan', async () => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  const id = await put('done', REQUEST)
  const { messages: before } = await read(id)
  const text = 'Why does it begin with the sun?'

  const path = `/api/tickets/${id}/round/read`
  expect(await post(path, { text, delivered: true }, token)).toEqual({ kind: 'explain' })
  await act(id, 'messages', { text })
  await hurry(id)
  const { ticket, plans, messages } = await read(id)
  expect(messages.slice(before.length).map(({ role }) => role)).toEqual(['user', 'agent'])
  expect([ticket.execution.status, plans.length]).toEqual(['done', 1])
  // "Can you …?" is an order, not a question.
  const order = { text: 'Can you make it a bit slower?', delivered: true }
  expect(await post(path, order, token)).toMatchObject({ kind: 'change' })
})

test('another idea is planned, and not offered as a change of the finished video', async () => {
  const { put, post, token } = await openShopOf()
  const id = await put('done', REQUEST)
  const asked = { text: 'I don’t like it, try something else', delivered: true }
  expect(await post(`/api/tickets/${id}/round/read`, asked, token)).toEqual({ kind: 'note' })
})

test('nobody pays for what they have taken back in the same message', async () => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  const id = await put('done', REQUEST)
  const text = 'Make it 30 seconds, no never mind, make it brighter'
  const reading = await post(`/api/tickets/${id}/round/read`, { text, delivered: true }, token)
  expect(reading).toMatchObject({ kind: 'change', delivered: { credits: 165 } })
  await act(id, 'delivered/change', { ...reading.delivered, message: text })
  await hurry(id)
  expect((await read(id)).ticket.variants.at(-1)).toMatchObject({ version: 2 })
})

test.each(['Add my dog', 'Make it rain', 'Perfect, thank you!', 'Make it upright'])(
  '“%s” is answered: it gets no offer, no plan and no price',
  async (text) => {
    const { put, read, act, hurry, post, token } = await openShopOf()
    const id = await put('done', REQUEST)
    const path = `/api/tickets/${id}/round/read`
    expect((await post(path, { text, delivered: true }, token)).delivered).toBeUndefined()
    await act(id, 'messages', { text })
    await hurry(id)
    const { ticket, plans, messages } = await read(id)
    expect(messages.at(-1)).toMatchObject({ role: 'agent', text: expect.stringContaining('cost') })
    expect([ticket.execution.status, ticket.autoExecute, plans.length]).toEqual(['done', false, 1])
  },
)

test.each([
  'A square one too',
  'A picture of the Speckle mug',
  'A picture of the Speckle mug instead of the second one',
  'The first one is great, the second one too. One more video',
])('results that wait for a review are not given up for “%s”', async (text) => {
  const { put, read, post, token } = await openShopOf()
  const id = await put('frames', REQUEST)
  const readAtGate = (words: string) =>
    post(`/api/tickets/${id}/round/read`, { text: words }, token)
  expect(await readAtGate(text)).toEqual({ kind: 'explain' })
  expect((await read(id)).messages.at(-1)?.text).toMatch(/^First approve what waits here/)
  for (const note of [
    'Make it square',
    'A bit shorter?',
    'Not keen on this, can I see a different one',
    'Wonderful!! Could the finished video be a little slower though',
    'They look the same to me, change the background on one',
  ]) {
    expect(await readAtGate(note)).toEqual({ kind: 'note' })
  }
  expect(await readAtGate('It should say Why wait?')).toEqual({ kind: 'note' })
  expect(await readAtGate('Start over')).toEqual({ kind: 'new_round' })
  expect(await readAtGate('Two pictures instead')).toEqual({ kind: 'new_round' })
})

test('ordering another picture does not stop a video that is being made beside it', async () => {
  const { put, read, refusal, act } = await openShopOf()
  const id = await put('frames', { request: 'A video of the Dusk lamp and a picture of the mug' })
  const [video = ''] = (await read(id)).ticket.jobs.map(({ remoteId }) => remoteId.slice(7))
  await act(video, 'variants/approve', { variantIds: waiting(await read(video)) })
  expect(await refusal(id, 'round', { text: 'One more picture of the mug' })).toBe('CONFLICT')
  expect((await read(video)).ticket.execution.status).toBe('running')
})

test('with several results waiting, words about one are a note on it, and do not end the round', async () => {
  const { put, read, act, post, token } = await openShopOf()
  const id = await put('frames', { request: 'A video of the Dusk lamp and one of the Speckle mug' })
  const readAtGate = async (text: string) =>
    (await post(`/api/tickets/${id}/round/read`, { text }, token)).kind
  const text = 'The mug is $20 instead of $28'
  expect(await readAtGate(text)).toBe('note')
  expect(await readAtGate('The mug with tea instead of coffee')).toBe('note')
  expect(await readAtGate('The Fluted vase instead of the mug')).toBe('explain')
  expect(await readAtGate('Pictures instead')).toBe('new_round')

  const jobs = (await read(id)).ticket.jobs.map(({ remoteId }) => remoteId.slice('remote-'.length))
  for (const job of jobs) {
    await act(job, 'variants/decline', { variantIds: waiting(await read(job)), message: text })
  }
  const left = await Promise.all(jobs.map(async (job) => waiting(await read(job)).length))
  expect(left).toEqual([1, 0])
})

test.each([
  ['Never mind', /^Everything stays as it is/],
  ['Looks good', /^Everything stays as it is. Approve/],
  ['👍', /^Everything stays as it is. Approve/],
  ['Only the second one', /^Everything stays as it is. Approve/],
  ['I pick the second one', /^Everything stays as it is. Approve/],
  ['The first one is perfect', /^Everything stays as it is. Approve/],
  ['The first one is good, the second one too', /^Everything stays as it is. Approve/],
  ['I like version 2', /^Everything stays as it is. Approve/],
  ['I like the one with the price', /^Everything stays as it is. Approve/],
  ['Looks great with the price', /^Everything stays as it is. Approve/],
  ['Approve it', /^Everything stays as it is. Approve/],
  ['Keep “The sun clocks off”', /^Everything stays as it is. Approve/],
  ['What does it cost?', /^This is paid for already/],
  ['When is it done?', /^It waits for you/],
  ['What is the idea?', /^Each one tries another first line/],
  ['So this will be square?', /^I cannot answer that here/],
  ['Is there music on these yet', /^I cannot answer that here/],
  ['Leaves look a bit blue, no?', /^I cannot answer that here/],
])('“%s” is answered at a review, and changes no result', async (text, answer) => {
  const { put, read, post, token } = await openShopOf()
  const id = await put('results', REQUEST)
  expect(await post(`/api/tickets/${id}/round/read`, { text }, token)).toEqual({ kind: 'explain' })
  expect((await read(id)).messages.at(-1)?.text).toMatch(answer)
})

test('the operator is told what a change leaves out: once at a review, and otherwise before paying', async () => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  const text = 'These are fire, just make them warmer'
  const id = await put('frames', { request: 'A video of the Dusk lamp and one of the Speckle mug' })
  for (const { remoteId } of (await read(id)).ticket.jobs) {
    const job = remoteId.slice('remote-'.length)
    await act(job, 'variants/decline', { variantIds: waiting(await read(job)), message: text })
  }
  const told = (await read(id)).messages.flatMap((message) => message.text ?? [])
  expect(told.filter((words) => words.includes('“fire”'))).toEqual([
    'I cannot follow “fire”, so I left that out.',
  ])

  const made = await put('done', REQUEST)
  const path = `/api/tickets/${made}/round/read`
  expect(await post(path, { text, delivered: true }, token)).toEqual({ kind: 'note' })
  await act(made, 'messages', { text })
  await hurry(made)
  expect((await read(made)).plans.at(-1)?.brief).toBe(
    'I cannot follow “fire”, so the plan leaves that out. Only this one changes: in warmer light.',
  )
})

test('after a picture, “the video” is the one that the chat made before', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', REQUEST)
  const [video] = (await read(id)).ticket.variants
  const write = async (text: string) => {
    await act(id, 'messages', { text })
    await hurry(id)
  }
  await write('Now a picture of it')
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
  await hurry(id)
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })

  await write('Make the video warmer')
  await write('And slower')
  const { plans, ticket } = await read(id)
  expect(plans.at(-1)?.title).toBe(`Changes to ${video?.name}`)
  expect(ticket.params).toMatchObject({ media: 'video', count: 1 })

  await write('And the picture brighter')
  expect((await read(id)).plans.at(-1)?.title).toBe('Changes to 1 video and 1 picture')
})

test.each(['done', 'paused'])(
  'in the state “%s”, “Start over” plans another take',
  async (state) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put(state, REQUEST)
    await act(id, 'messages', { text: 'Start over' })
    await hurry(id)
    expect((await read(id)).plans).toHaveLength(2)
  },
)

test.each(['Two videos of the Dusk lamp', 'Two videos of the Dusk lamp and the Speckle mug'])(
  '“%s”, stopped half-way, can be continued after a message has asked for more',
  async (request) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put('frames', { request })
    await act(id, 'pause')
    for (const text of ['And one picture for the shop page', 'The lamp is $49 instead of $59']) {
      await act(id, 'messages', { text })
      await hurry(id)
      const { messages, plans } = await read(id)
      expect(messages.at(-1)?.text).toMatch(/^First press “Continue”/)
      expect(plans).toHaveLength(1)
    }
    expect((await act(id, 'execute')).ticket.execution.status).not.toBe('cancelled')
  },
)

test.each(['Brighter', 'Thank you', 'Make it again'])(
  '“%s” does not replace the unfinished work of a stopped chat',
  async (text) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put('frames', { request: 'Two videos of the Dusk lamp' })
    await act(id, 'pause')
    await act(id, 'messages', { text })
    await hurry(id)
    expect((await read(id)).plans).toHaveLength(1)
    expect((await act(id, 'execute')).ticket.execution.status).toBe('queued')
  },
)

test.each([
  ['One more', ['Tall, 9:16', 'With music']],
  ['Another idea, please', ['Tall, 9:16', 'With music']],
  ['Two more, one square, the other wide', ['With music']],
])('the plan for “%s” lists as assumptions only what was not asked for', async (text, picked) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'Two videos of the Dusk lamp' })
  await act(id, 'messages', { text })
  await hurry(id)
  const { plans } = await read(id)
  expect([plans.length, plans.at(-1)?.assumptions]).toEqual([2, picked])
})

test.each([
  ['I don’t like the second', 1],
  ['One darker, one brighter', 2],
  ['One square, the other wide', 2],
  ['One of the two is too long', 1],
])('“%s” of two finished videos changes these, and leaves nothing out', async (text, count) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'Two videos of the Dusk lamp' })
  await act(id, 'messages', { text })
  await hurry(id)
  const plan = (await read(id)).plans.at(-1)
  expect(plan?.brief).toMatch(/^Only /)
  expect(plan?.planSteps.flatMap(({ args }) => Number(args.count ?? 0))).toContain(count)
})

test('a video that follows a picture is as tall as any other', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'A picture of the Dusk lamp for $49' })
  await act(id, 'messages', { text: 'Now a 10 second video that says “Lights on”' })
  await hurry(id)
  const { planSteps = [], assumptions } = (await read(id)).plans.at(-1) ?? {}
  expect(planSteps.at(-1)?.args).toMatchObject({ order: { shape: '9:16' } })
  expect(assumptions).toContain('Tall, 9:16')
})

test.each(['video', 'picture'])('after a square %s, the next one is square too', async (media) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: `A square ${media} of the Dusk lamp for $49` })
  await act(id, 'messages', { text: `Now a ${media} of the Speckle mug that says “Hello”` })
  await hurry(id)
  const args = (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args
  expect(args).toMatchObject({ product_slug: 'speckle-mug', order: { shape: '1:1' } })
})

test('“Brighter” changes the finished picture, and orders no other one', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'A picture of the Stone teapot' })
  const [name] = (await read(id)).ticket.variants.map((variant) => variant.name)
  await act(id, 'messages', { text: 'Brighter' })
  await hurry(id)
  const plan = (await read(id)).plans.at(-1)
  const wishes = { tone: 'light', lines: ['One more cup. Then one more.'] }
  const changed = { count: 1, order: { takes: [{ name, wishes }] } }
  expect(plan?.planSteps.at(-1)?.args).toMatchObject(changed)
  expect(plan?.assumptions).toEqual([])
})

test('wishes for one result add up to one change, until something new is asked for', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'Two videos of the Dusk lamp' })
  const [result] = (await read(id)).ticket.variants
  const planned = async (text: string, more = {}) => {
    await act(id, 'messages', { text, ...more })
    await hurry(id)
    return (await read(id)).plans
      .at(-1)
      ?.planSteps.flatMap(({ cost, args }) => (cost === 'paid' ? [args] : []))
  }
  const quote = { variantId: result?.id, version: 1 }
  await planned('Make it square', { quote })
  await planned('Add my dog')
  expect(await planned('And brighter')).toMatchObject([
    {
      count: 1,
      order: { takes: [{ name: result?.name, wishes: { shape: '1:1', tone: 'light' } }] },
    },
  ])
  expect((await read(id)).plans.at(-1)?.change?.changes).toBe('Make it square · And brighter')
  await planned('And a video of the Speckle mug')
  expect(await planned('Darker')).toMatchObject([{ count: 1, product_slug: 'speckle-mug' }])
})

test.each([
  ['Two videos', ['The second one should say Lights on', 'It should say “Lights on”'], 1],
  ['A video and a picture', ['Add our logo'], 1],
  ['A video and a picture', ['Brighter', 'And add our logo'], 2],
])('after “%s”, %j changes %i of the results', async (request, texts, changed) => {
  const { put, read, act, hurry, upload } = await openShopOf()
  const id = await put('done', { request: `${request} of the Dusk lamp` })
  for (const text of texts) {
    const logo = text.includes('logo') ? [(await upload('IMG_1.png', 'image/png')).id] : []
    await act(id, 'messages', { text, attachmentIds: logo })
    await hurry(id)
  }
  const { planSteps = [], change } = (await read(id)).plans.at(-1) ?? {}
  const counts = planSteps.flatMap(({ cost, args }) =>
    cost === 'paid' ? [Number(args.count)] : [],
  )
  expect(change).toBeDefined()
  expect(counts.reduce((sum, count) => sum + count, 0)).toBe(changed)
})

test.each([
  [['A new video with the text Good night', 'And slower']],
  [['Slower', 'It should say Good night', 'And square']],
])('a plan keeps the unquoted words that the plan before it showed: %j', async (texts) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'A video of the Dusk lamp' })
  for (const text of texts) {
    await act(id, 'messages', { text })
    await hurry(id)
  }
  const steps = JSON.stringify((await read(id)).plans.at(-1)?.planSteps)
  expect(steps).toContain('"pace":"slow"')
  expect(steps).toContain('Good night')
})

test('unquoted words for a finished film are shown in a plan before anybody pays for them', async () => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  const id = await put('done', REQUEST)
  await post('/api/settings/spend-approval', { ask: false }, token, 'PUT')
  const text = 'Could it say good night?'
  const reading = await post(`/api/tickets/${id}/round/read`, { text, delivered: true }, token)
  expect(reading).toEqual({ kind: 'note' })
  await act(id, 'messages', { text })
  await hurry(id)
  expect((await read(id)).plans.at(-1)).toMatchObject({
    status: 'proposed',
    brief: expect.stringContaining('“Good night”'),
  })
})

test.each([
  ['A square video', 0, 'A wide one too', true],
  ['A square video', 0, 'Also in landscape for my website', true],
  ['A square video', 0, 'Another one in landscape', false],
  ['A square picture', 0, 'A wide version, please', true],
  ['Two videos', 1, 'Can I have the second one in wide too?', true],
])(
  'after %s, result %s keeps its words in the new shape that “%s” asks for: %s',
  async (made, nth, text, isSame) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put('done', { request: `${made} of the Dusk lamp` })
    const result = (await read(id)).ticket.variants.filter(({ saved }) => saved)[nth]
    await act(id, 'messages', { text })
    await hurry(id)
    const { change, planSteps } = (await read(id)).plans[1] ?? {}
    const { order } = planSteps?.at(-1)?.args ?? {}
    expect(change).toBeNull()
    expect(order).toMatchObject({ shape: '16:9' })
    const like = `“${result?.name}”, which stays as it is`
    expect((await read(id)).plans[1]?.assumptions.join().includes(like)).toBe(isSame)
  },
)

const ordered = (count: number) =>
  [
    'Product: Fluted vase [fluted-vase]',
    `Make: ${count === 1 ? '1 video' : `${count} videos`}`,
    'Scripts:',
    'Video 1 · In use · 20 s · Opening: Mine. / Middle: It stays here. / Last line: Fluted vase, $64',
    'Video 2 · In use · 20 s · Opening: Yours. / Middle: It goes. / Last line: Fluted vase, $64',
    'Length: 0:20 (20 s)',
    'Layout: Tall, 9:16',
    'Music: none',
  ].join('\n')

test.each([
  [ordered(1), ['A square one too']],
  [ordered(2), ['Both in wide too', 'Square instead']],
  ['A video of the Dusk lamp for Easter', ['In square too, please']],
])('after “%s”, %j changes nothing but the shape', async (request, texts) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request })
  const frames = async () =>
    (await read(id)).ticket.variants.flatMap(({ step, url }) =>
      step === 'keyframes' && url ? drawnFrom(nameInAddress(url)) : [],
    )
  const before = await frames()
  expect(before).not.toHaveLength(0)
  for (const text of texts) {
    await act(id, 'messages', { text })
    await hurry(id)
  }
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  expect(await frames()).toEqual(before.map((frame) => ({ ...frame, shape: '1:1' })))
})

test.each([
  [
    ordered(2),
    ['Both in square too, with 10% off'],
    ['10% off. Mine. It stays here.', '10% off. Yours. It goes.'],
  ],
  [
    ordered(1).replace('Mine', '20% off'),
    ['A square one too, with 10% off'],
    ['10% off. It stays here.'],
  ],
  [ordered(1), ['A square one too, for Christmas'], ['Mine. For under the tree. It stays here.']],
  [
    'A video of the Dusk lamp for Easter',
    ['A square one too, for Christmas'],
    [
      'Five o’clock. The window gives up first. For under the tree. One touch, and the corner is yours again. Soft enough to read by, soft enough not to. The sun clocks off.',
    ],
  ],
  [
    ordered(1).replace('Tall, 9:16', 'Square, 1:1'),
    ['One in square too, with 10% off'],
    ['10% off. Mine. It stays here.'],
  ],
  // Only the second one is not square yet.
  [
    'Two videos of the Dusk lamp for Easter, the first one square',
    ['Both in square too'],
    ['The room was fine. Now it is finished. Easter.'],
  ],
  // The newsletter gets a new idea, and keeps it.
  [
    ordered(1),
    ['And one for our newsletter', 'In square'],
    [
      'The room was fine. Now it is finished. Thrown on a wheel, fluted by hand. Holds a bunch or a single stem.',
    ],
  ],
])('after “%s”, %j makes square videos that say %j', async (request, texts, said) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request })
  for (const text of texts) {
    await act(id, 'messages', { text })
    await hurry(id)
  }
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  const frames = (await read(id)).ticket.variants.flatMap(({ step, url }) =>
    step === 'keyframes' && url ? (drawnFrom(nameInAddress(url)) ?? []) : [],
  )
  expect(frames.map(({ shape, words }) => [shape, words.lines.join(' ')])).toEqual(
    said.map((words) => ['1:1', words]),
  )
})

test.each([
  [
    'A video of the Fluted vase, was $80, now $64',
    ['Make it $60'],
    ['The room was fine.', 'Now it is finished.', '$60'],
  ],
  [
    'A video of the Fluted vase, from $50',
    ['Make it $60'],
    ['The room was fine.', 'Now it is finished.', '$60'],
  ],
  [
    'A video of the Fluted vase with 20% off',
    ['A square one without the discount'],
    ['The room was fine.', 'Now it is finished.', 'Thrown on a wheel, fluted by hand.', '$58'],
  ],
  [
    'A video of the Fluted vase with 20% off',
    ['A square one too', 'Without the discount'],
    ['The room was fine.', 'Now it is finished.', 'Thrown on a wheel, fluted by hand.', '$58'],
  ],
  [
    ordered(1).replace('Mine', 'Was $64, now $58'),
    ['A square one too'],
    ['Was $64, now $58.', 'It stays here.', ''],
  ],
  [
    'A video of the Fluted vase that says “Only $50 today”',
    ['A square one too', 'It costs $45'],
    ['Only $45 today', '$45'],
  ],
])(
  'after “%s” and a new price in the shop, %j makes a video that says %j',
  async (request, texts, said) => {
    const { create, read, act, hurry, post, token } = await openShopOf()
    const { id } = await create({ request, autoExecute: true })
    for (let round = 0; round < 2; round += 1) {
      await hurry(id)
      await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
    }
    await post('/api/products/fluted-vase', { price: 5800 }, token, 'PATCH')
    for (const text of texts) {
      await act(id, 'messages', { text })
      await hurry(id)
    }
    await act(id, 'plan/approve')
    await act(id, 'execute')
    await hurry(id)
    const { variants } = (await read(id)).ticket
    const words = drawnFrom(nameInAddress(variants.at(-1)?.url ?? ''))?.words
    expect([...(words?.lines ?? []), words?.price]).toEqual(said)
  },
)

test.each([
  [ordered(1), ['A square one and a wide one too'], ['1:1 Mine. It', '16:9 Mine. It']],
  [
    ordered(1),
    ['A square one too', 'And a wide one', 'One more'],
    ['1:1 Mine. It', '16:9 Mine. It', '1:1 The room was fine.'],
  ],
  [ordered(1), ['A square one too', 'A square one too'], ['1:1 Mine. It', '1:1 The room was']],
  [ordered(2), ['Both in square too', 'One more'], ['1:1 Mine.', '1:1 Yours.', '1:1 The room']],
  [
    ordered(2),
    ['Both in square too, with 10% off', 'Only the second one'],
    ['1:1 10% off. Yours.'],
  ],
  [
    'Two videos of the Dusk lamp for Easter, the first one square',
    ['Both in square too', 'One more'],
    ['1:1 The room was fine.', '1:1 Look closer.'],
  ],
  [
    'A video of the Dusk lamp for Easter, only 5 left',
    ['A square one too, only 3 left'],
    ['1:1 Only 3 left. Five o’clock.'],
  ],
  [
    'A picture of the Fluted vase with the price on it',
    ['A square one too'],
    ['1:1 Better than a jam jar. $58'],
  ],
  [
    'A video of the Fluted vase with 20% off and one of the Dusk lamp',
    ['Both in wide too', 'Make it 30% off'],
    ['16:9 30% off. ', '16:9 The sun clocks off.'],
  ],
])('after “%s”, the plan for %j contains %j', async (request, texts, ads) => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  const id = await put('done', { request })
  await post('/api/products/fluted-vase', { price: 5800 }, token, 'PATCH')
  for (const text of texts) {
    await act(id, 'messages', { text })
    await hurry(id)
  }
  const steps = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
  const planned = steps?.flatMap(({ args }) => {
    const { shape, takes } = OrderSchema.parse(args.order)
    return takes.map(({ script, wishes: { lines = [], ...own } = {} }) =>
      [own.shape ?? shape, ...lines, script].join(' '),
    )
  })
  expect(planned).toEqual(ads.map((words) => expect.stringContaining(words)))
})

test.each([
  ['A square one too', undefined, '$18'],
  ['A square one too, for $15', undefined, '$15'],
  ['A square one too', 2500, '$25'],
])(
  'after a video was changed to another price, “%s” with the new price %j in the shop shows %s',
  async (text, price, shown) => {
    const { create, read, act, hurry, post, token } = await openShopOf()
    const request = 'A video of the Speckle mug that says “Only $22”'
    const { id } = await create({ request, autoExecute: true })
    for (let round = 0; round < 2; round += 1) {
      await hurry(id)
      await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
    }
    const note = { text: 'It costs $18', delivered: true }
    const { delivered } = await post(`/api/tickets/${id}/round/read`, note, token)
    await act(id, 'delivered/change', { ...delivered, message: note.text })
    await hurry(id)
    await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
    if (price) await post('/api/products/speckle-mug', { price }, token, 'PATCH')
    await act(id, 'messages', { text })
    await hurry(id)
    expect((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject({
      shown: { price: shown },
      order: { takes: [{ wishes: { lines: [`Only ${shown}`] } }] },
    })
  },
)

test.each([
  [['A square one too'], 'Only $50 today'],
  [['A square one too, for $45'], 'Only $45 today'],
  [['It costs $45'], 'Only $45 today'],
  // The number is a new price in the shop.
  [['It costs $45', 5800, 'A square one too'], 'Only $58 today'],
])('a picture with “Only $50 today” keeps its other words after %j', async (steps, words) => {
  const { create, read, act, hurry, post, token } = await openShopOf()
  // The words were ordered in spite of this rule.
  await post('/api/rules', { product: null, text: 'No captions' }, token, 'PUT')
  const request = 'A picture of the Fluted vase that says “Only $50 today”'
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  for (const step of steps) {
    if (typeof step === 'number')
      await post('/api/products/fluted-vase', { price: step }, token, 'PATCH')
    else await act(id, 'messages', { text: step })
    await hurry(id)
  }
  expect((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args.order).toMatchObject({
    takes: [{ wishes: { lines: [words] } }],
  })
})

test('“One more” keeps a planned copy of a video from an earlier round', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'A video of the Speckle mug' })
  await act(id, 'messages', { text: 'A video of the Dusk lamp that says “Hello”' })
  await hurry(id)
  await act(id, 'plan/approve')
  await act(id, 'execute')
  for (let step = 0; step < 2; step += 1) {
    await hurry(id)
    await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  }
  for (const text of ['The mug in square too', 'One more']) {
    await act(id, 'messages', { text })
    await hurry(id)
  }
  const { brief } = (await read(id)).plans.at(-1) ?? {}
  expect(brief).toContain('“Nobody needs you yet”')
})

test('a plan says that it repeats an ad that the chat has made already', async () => {
  const { create, read, act, hurry } = await openShopOf()
  const request = 'A square picture of the Stone teapot'
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await act(id, 'messages', { text: 'A wide one too' })
  await hurry(id)
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await act(id, 'messages', { text: 'A square one too' })
  await hurry(id)
  const briefs = (await read(id)).plans.map(({ brief }) =>
    brief?.startsWith('Exactly this was ordered'),
  )
  expect(briefs).toEqual([false, false, true])
})

test('later ads show the photo and the logo that were sent for the first one', async () => {
  const { create, read, act, hurry, upload } = await openShopOf()
  const [photo, logo, other] = [
    await upload('IMG_1.png', 'image/png'),
    await upload('logo.png', 'image/png'),
    await upload('IMG_2.png', 'image/png'),
  ].map((file) => file.id)
  const request = 'A picture of the Stone teapot'
  const { id } = await create({ request, autoExecute: true, attachmentIds: [photo, logo] })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await act(id, 'messages', { text: 'And a video of it' })
  await hurry(id)
  await act(id, 'messages', { text: 'And one of the Speckle mug', attachmentIds: [other] })
  await hurry(id)
  const steps = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
  expect(steps?.map(({ args }) => args.shown)).toMatchObject(
    [photo, other].map((sent) => ({
      photo: expect.stringContaining(sent ?? ''),
      logo: expect.stringContaining(logo ?? ''),
    })),
  )
})

test.each([
  ['And a video of it, without the logo', true, false],
  ['And a video of it, without my photo', false, true],
])('“%s” shows the photo that was sent: %s, and the logo: %s', async (text, hasPhoto, hasLogo) => {
  const { create, read, act, hurry, upload } = await openShopOf()
  const photo = (await upload('IMG_1.png', 'image/png')).id
  const logo = (await upload('logo.png', 'image/png')).id
  const request = 'A picture of the Stone teapot'
  const { id } = await create({ request, autoExecute: true, attachmentIds: [photo, logo] })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await act(id, 'messages', { text })
  await hurry(id)
  const shown = JSON.stringify((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args.shown)
  expect([shown.includes(photo), shown.includes(logo)]).toEqual([hasPhoto, hasLogo])
})

test('a photo that turns out to show the lamp is not used for the mug again', async () => {
  const { create, read, act, hurry, upload } = await openShopOf()
  const key = (await upload('IMG_1.png', 'image/png')).id
  const request = 'A picture of the Speckle mug'
  const { id } = await create({ request, autoExecute: true, attachmentIds: [key] })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await act(id, 'photo-product', { key, product: 'dusk-lamp', productName: 'Dusk lamp' })
  await act(id, 'messages', { text: 'One more of the mug' })
  await hurry(id)
  const { args } = (await read(id)).plans.at(-1)?.planSteps.at(-1) ?? {}
  expect(args?.product_slug).toBe('speckle-mug')
  expect(JSON.stringify(args?.shown)).not.toContain(key)
})

test.each([
  ['Two videos of the Dusk lamp', 0, 'The second one brighter', 1],
  ['Two videos of the Dusk lamp', 1, 'The second one brighter', undefined],
  ['Three videos of the Dusk lamp', 0, 'The second one brighter', 2],
  ['Two videos of the Dusk lamp', undefined, 'The third one brighter', undefined],
])(
  'of “%s” with number %s left out, “%s” changes number %s',
  async (request, out, text, changed) => {
    const { put, read, act, hurry, post, token } = await openShopOf()
    const id = await put('results', { request })
    const ids = waiting(await read(id))
    const left = ids.filter((_, at) => at === out)
    if (left.length > 0) await act(id, 'variants/skip', { variantIds: left })
    await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
    await hurry(id)
    // In a chat with a single video, its change is offered before it is planned.
    const asked = { text, delivered: true }
    const { delivered } = await post(`/api/tickets/${id}/round/read`, asked, token)
    if (!delivered) await act(id, 'messages', { text })
    await hurry(id)
    const { plans, ticket } = await read(id)
    const [plan] = plans.slice(1)
    const meant = ticket.variants.findLast(({ name }) => plan?.title === `Changes to ${name}`)
    expect(delivered?.variantId ?? meant?.id).toBe(changed === undefined ? undefined : ids[changed])
    expect(Boolean(plan ?? delivered)).toBe(changed !== undefined)
  },
)

test.each([
  ['Make the second one square', [1]],
  ['Make them square', [0, 1]],
])('“%s” changes the results %j of a chat', async (text, places) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'Two videos of the Dusk lamp' })
  const made = (await read(id)).ticket.variants.filter(({ saved }) => saved)
  await act(id, 'messages', { text })
  await hurry(id)
  const takes = places.map((at) => ({ name: made[at]?.name, wishes: { shape: '1:1' } }))
  const args = (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args
  expect(args).toMatchObject({ count: places.length, order: { takes } })
})

test.each([
  ['First one slower, second one brighter', [{ pace: 'slow' }, { tone: 'light' }]],
  ['The first slower and the other one brighter', [{ pace: 'slow' }, { tone: 'light' }]],
  ['Both brighter, and the last slower', [{ tone: 'light' }, { tone: 'light', pace: 'slow' }]],
])('of two finished videos, “%s” changes each in its own way', async (text, asked) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'Two videos of the Dusk lamp' })
  await act(id, 'messages', { text })
  await hurry(id)
  const args = (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args
  const takes = asked.map((wishes) => ({ wishes }))
  expect(args).toMatchObject({ count: 2, order: { takes } })
})

test.each([
  ['A video and a picture', 'Redo the picture', 1],
  ['A video and a picture', 'I like the video, redo the picture', 1],
  ['A video and a picture', 'I don’t like the picture. The tin looks dented', 1],
  ['A picture', 'Two more of those, each with another background', 2],
])('after “%s”, “%s” makes only pictures, %i in all', async (made, text, count) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: `${made} of the Garden balm` })
  await act(id, 'messages', { text })
  await hurry(id)
  const steps = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
  expect(steps?.map(({ args }) => [args.media, args.count])).toEqual([['image', count]])
})

test.each([
  [
    'Make them brighter',
    [
      ['stone-teapot', 1],
      ['speckle-mug', 2],
    ],
  ],
  ['Make the second picture brighter', [['speckle-mug', 1]]],
  // The first one is square already.
  ['Make the pictures square', [['speckle-mug', 1]]],
  ['The teapot should be slower', [['stone-teapot', 1]]],
  ['A brighter video of the teapot', []],
  ['The teapot costs $70 now', [['stone-teapot', 1]]],
  ['A brighter version of the teapot too', []],
  ['Both good. One more with “Hello”', []],
])('“%s” after two jobs changes %j', async (text, changed) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', {
    request: 'A video of the Stone teapot and two pictures of the Speckle mug',
  })
  await act(id, 'messages', { text })
  await hurry(id)
  const { change, planSteps = [] } = (await read(id)).plans[1] ?? {}
  const paid = planSteps.filter(({ cost }) => change && cost === 'paid')
  expect(paid.map(({ args }) => [args.product_slug, args.count])).toEqual(changed)
})

test.each([
  ['was made beside another one', '', false],
  ['is quoted while another plan waits', 'A video of the Dusk lamp that says “Hi”', false],
  ['is from an earlier round', 'A picture of the Dusk lamp that says “Hi”', true],
])('a quoted picture is the one that changes, even if it %s', async (_, later, isMade) => {
  const { put, read, act, hurry, library } = await openShopOf()
  const id = await put('done', {
    request: 'A video of the Stone teapot and a picture of the Speckle mug',
  })
  const { items } = await library(`ticket=remote-${id}`)
  const mug = items.find(({ product }) => product === 'speckle-mug')
  if (later) await act(id, 'messages', { text: later })
  await hurry(id)
  if (isMade) {
    await act(id, 'plan/approve')
    await act(id, 'execute')
    await hurry(id)
    await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
    await hurry(id)
  }
  await act(id, 'messages', { text: 'Brighter', quote: { variantId: mug?.variantId, version: 1 } })
  await hurry(id)
  const plan = (await read(id)).plans.at(-1)
  expect(plan?.planSteps.filter(({ cost }) => cost === 'paid')).toMatchObject([
    { args: { media: 'image', count: 1, product_slug: 'speckle-mug' } },
  ])
  expect(plan?.change?.changes).toBe('Brighter')
})

test('a number, a length or praise in a product’s name is not read as a wish', async () => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  const name = 'I Love Mum 5-minute mask No. 3'
  await post('/api/products', { name }, token)
  const text = `The ${name} brighter`
  const alone = await put('done', { request: `A video of the ${name}` })
  const asked = { text, delivered: true }
  const { delivered } = await post(`/api/tickets/${alone}/round/read`, asked, token)
  expect(delivered?.credits).toBe(225)
  const beside = await put('done', { request: `A video of the ${name} and one of the Speckle mug` })
  await act(beside, 'messages', { text })
  await hurry(beside)
  const args = (await read(beside)).plans.at(-1)?.planSteps.at(-1)?.args
  expect(args).toMatchObject({ count: 1, order: { takes: [{ wishes: { tone: 'light' } }] } })
})

test('a video without words still has none when it is made brighter', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('results', { request: 'Two videos of the Dusk lamp' })
  const { variants } = (await read(id)).ticket
  const wordless = variants.find(
    ({ step, name }) => step === 'video' && name.endsWith('without words'),
  )
  await act(id, 'variants/decline', { variantIds: [wordless?.id], message: 'Brighter' })
  await hurry(id)
  const [take] = [(await read(id)).plans.at(-1)?.planSteps.at(-1)?.args.changed].flat()
  expect(take).toMatchObject({ order: { takes: [{ wishes: { lines: [], tone: 'light' } }] } })
})

test('changed videos keep their length, which decides the price', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'Two videos of the Stone teapot' })
  await act(id, 'messages', { text: 'Make them brighter' })
  await hurry(id)
  const paid = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
  expect(paid?.map(({ args }) => args.duration_sec)).toEqual([10, 9])
  expect(paid?.map(({ args }) => args.mode)).toEqual(['copy_winners', 'copy_winners'])
})

test('“One more” after two videos makes a single one that differs from both', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'Two videos of the Dusk lamp' })
  const made = (await read(id)).ticket.variants.map(({ name }) => name)
  await act(id, 'messages', { text: 'One more, please' })
  await hurry(id)
  const { plans, messages } = await read(id)
  expect(messages.at(-1)?.question).toBeNull()
  expect(plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject({ count: 1 })
  expect(made).not.toContain(plans.at(-1)?.title)
})

test('a change to a picture from the Library makes a picture, not a video', async () => {
  const { create, read, hurry, library } = await openShopOf()
  const { items } = await library('first=100')
  const picture = items.find(({ media, kind }) => media === 'image' && kind === 'ad')
  const { id } = await create({ request: 'Brighter', referenceAssetId: picture?.id })
  await hurry(id)
  expect((await read(id)).plans[0]?.planSteps.at(-1)?.args).toMatchObject({ media: 'image' })
})

test('a changed video keeps its place, and both versions can be used', async () => {
  const { put, read, act, hurry, library, post, token } = await openShopOf()
  const id = await put('done', REQUEST)
  const [first] = (await read(id)).ticket.variants.filter(({ saved }) => saved)
  await act(id, 'delivered/change', { variantId: first?.id, message: 'Slower', credits: 165 })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await hurry(id)

  const { ticket, results } = await read(id)
  expect([ticket.execution.status, results.length]).toEqual(['done', 1])
  const [item] = (await library(`ticket=remote-${id}`)).items
  expect(item?.versions.map(({ version, current }) => [version, current])).toEqual([
    [2, true],
    [1, false],
  ])
  const back = { text: 'Use version 1 again', delivered: true }
  expect(await post(`/api/tickets/${id}/round/read`, back, token)).toEqual({ kind: 'note' })
  const used = await post(`/api/library/assets/${item?.id}/versions/1/use`, {}, token)
  expect(readAs(LibraryItemSchema, used)).toMatchObject({ version: 1, url: first?.url })

  await act(id, 'messages', { text: 'Brighter', quote: { variantId: first?.id, version: 2 } })
  await hurry(id)
  const args = (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args
  expect(args).toMatchObject({ order: { takes: [{ wishes: { pace: 'slow', tone: 'light' } }] } })
})

test('a change starts from the version in use, not from a newer one', async () => {
  const { put, read, act, hurry, library, post, token } = await openShopOf()
  const id = await put('done', REQUEST)
  const [first] = (await read(id)).ticket.variants.filter(({ saved }) => saved)
  const change = async (message: string) => {
    await act(id, 'delivered/change', { variantId: first?.id, message, credits: 165 })
    await hurry(id)
    await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
    await hurry(id)
  }
  await change('With the words “Back in stock”, without music')
  const path = `/api/library/assets/${first?.saved?.assetId}`
  await post(`${path}/versions/1/use`, {}, token)
  await post(`${path}/music`, { on: false }, token)
  const reading = { text: 'No music', delivered: true }
  // The video has no music left to remove.
  expect(await post(`/api/tickets/${id}/round/read`, reading, token)).toEqual({ kind: 'note' })

  await change('The last line should say “Good night”')
  const [item] = (await library(`ticket=remote-${id}`)).items
  expect(item).toMatchObject({ version: 3, music: 'removed' })
  expect(item?.concept).toMatch(/ · “Good night” at the end$/)
  expect(item?.concept).not.toContain('Back in stock')

  const { ticket, messages } = await read(id)
  const asked = messages.findLast(({ role }) => role === 'user')
  expect(asked?.quote).toMatchObject({ version: 1 })
  const history = ticket.variants.find((variant) => variant.id === first?.id)?.history ?? []
  expect(history.map(({ version }) => version)).toEqual([1, 2])
  // The pages date a version by its end.
  expect(Date.parse(history[1]?.at ?? '')).toBeGreaterThan(Date.parse(asked?.createdAt ?? ''))
})

const LAMP_AND_MUG = 'A video of the Dusk lamp and a picture of the Speckle mug'

test.each([
  ['Two videos of the Dusk lamp', 'The second one slower', 'skip', 'The first one brighter', 0],
  ['Two videos of the Dusk lamp', 'The second one slower', 'skip', 'Brighter', 1],
  [LAMP_AND_MUG, 'The lamp slower', 'skip', 'The second one brighter', 1],
  [LAMP_AND_MUG, 'The lamp slower', 'skip', 'The mug brighter', 1],
  [LAMP_AND_MUG, 'The lamp slower', 'approve', 'The mug brighter', 1],
  [LAMP_AND_MUG, 'The lamp slower', 'approve', 'The picture brighter', 1],
  [LAMP_AND_MUG, 'The mug brighter', 'approve', 'The lamp slower', 0],
])(
  'of “%s”, after “%s” and %s, “%s” changes number %i',
  async (request, first, verdict, text, nth) => {
    const { put, read, act, hurry, post, token } = await openShopOf()
    const id = await put('done', { request })
    const { execution } = (await read(id)).ticket
    const made = execution.videos?.[nth]
    await act(id, 'messages', { text: first })
    await hurry(id)
    await act(id, 'plan/approve')
    await act(id, 'execute')
    // The key frames of a video wait for a verdict first.
    for (const judged of ['approve', verdict]) {
      await hurry(id)
      const variantIds = waiting(await read(id))
      if (variantIds.length > 0) await act(id, `variants/${judged}`, { variantIds })
    }
    await hurry(id)
    const reading = await post(`/api/tickets/${id}/round/read`, { text, delivered: true }, token)
    expect(reading.delivered).toBeUndefined()
    await act(id, 'messages', { text })
    await hurry(id)
    const plan = (await read(id)).plans.at(-1)
    expect(plan?.title).toBe(`Changes to ${made?.name}`)
  },
)

test('after a finished video of one of two mugs, “the mug” means that one', async () => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  await post('/api/products', { name: 'Speckle mug, tiny' }, token)
  const request = 'A video of the Dusk lamp and one of the Speckle mug, tiny'
  const id = await put('done', { request })
  const say = async (text: string) => {
    await act(id, 'messages', { text })
    await hurry(id)
    const { plans, messages } = await read(id)
    const made = plans.at(-1)?.planSteps.flatMap(({ args }) => args.product_slug ?? [])
    return { made, change: plans.at(-1)?.change, asked: messages.at(-1)?.question?.text }
  }
  expect(await say('The mug brighter')).toMatchObject({
    made: ['speckle-mug-tiny'],
    change: { changes: 'The mug brighter' },
  })
  expect(await say('And one of the other mug')).toMatchObject({ made: ['speckle-mug'] })
})

const [LAMP_VIDEO, MUG_PICTURE] = [
  'A video of the Dusk lamp that says “Stay up”',
  'A picture of the Speckle mug that says “Hi”',
]

test.each([
  [[LAMP_VIDEO], 'The first one slower'],
  [[LAMP_VIDEO], 'Add “Back in stock” to the mug video'],
  [[LAMP_VIDEO, MUG_PICTURE], 'Make the mug video slower'],
  [[LAMP_VIDEO, 'Two pictures of the Speckle mug that say “Hi”'], 'Make the first video slower'],
])('after a video of the mug and then %j, “%s” changes that video', async (later, text) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'A video of the Speckle mug' })
  for (const request of later) {
    await act(id, 'messages', { text: request })
    await hurry(id)
    await act(id, 'plan/approve')
    await act(id, 'execute')
    await hurry(id)
    // The key frames of a video wait for a verdict first.
    for (let ids = waiting(await read(id)); ids.length > 0; ids = waiting(await read(id))) {
      await act(id, 'variants/approve', { variantIds: ids })
      await hurry(id)
    }
  }
  await act(id, 'messages', { text })
  await hurry(id)
  const { change, planSteps = [] } = (await read(id)).plans.at(-1) ?? {}
  expect(change).not.toBeNull()
  expect(planSteps.at(-1)?.args).toMatchObject({
    media: 'video',
    product_slug: 'speckle-mug',
    count: 1,
  })
})

test.each([
  ['Two videos of the Dusk lamp that say “Hi”', ['The first one slower'], { count: 2 }],
  [
    'A 30-second video of the Speckle mug that says “Hi”',
    ['The lamp instead'],
    { duration_sec: 30 },
  ],
  // Wishes for the mug do not apply to the lamp.
  ['A wide video of the Speckle mug that says “Hi”', ['The lamp slower', 'Square'], undefined],
])('after a video of the lamp and a plan for “%s”, %j orders %j', async (...row) => {
  const [request, notes, ordered] = row
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', REQUEST)
  for (const text of [request, ...notes]) {
    await act(id, 'messages', { text })
    await hurry(id)
  }
  const { change, planSteps = [] } = (await read(id)).plans.at(-1) ?? {}
  expect(change?.changes).toBe(ordered ? undefined : notes.join(' · '))
  expect(planSteps.at(-1)?.args).toMatchObject({ product_slug: 'dusk-lamp', ...ordered })
})

test('switching the music off changes the video in the chat and in the Library', async () => {
  const { put, read, act, library, post, token } = await openShopOf()
  const id = await put('done', { request: 'Two videos of the Hearth candle and the Speckle mug' })
  const jobId = (await read(id)).ticket.execution.videos?.[0]?.ticketRemoteId.replace('remote-', '')
  const job = (await read(jobId ?? '')).ticket
  const video = job.variants.find(({ saved }) => saved)
  const urls = async () => [
    (await read(id)).ticket.execution.videos?.[0]?.url,
    (await read(job.id)).ticket.variants.find((variant) => variant.id === video?.id)?.url,
    (await library()).items.find(({ variantId }) => variantId === video?.id)?.url,
  ]
  expect(new Set(await urls())).toEqual(new Set([video?.url]))
  await act(job.id, `variants/${video?.id}/music`, { on: false })
  const [silent, ...others] = await urls()
  expect(silent).not.toBe(video?.url)
  expect(others).toEqual([silent, silent])
  await post(`/api/library/assets/${video?.saved?.assetId}/music`, { on: true }, token)
  expect(new Set(await urls())).toEqual(new Set([video?.url]))
  expect(JSON.stringify((await read(id)).results)).not.toContain(silent)
})

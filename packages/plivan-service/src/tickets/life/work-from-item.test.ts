import { expect, test } from 'vitest'
import { openShopOf, waiting } from '../../testing/open-shop.ts'

test('a video is made for another product as many times as was priced, whatever the request says', async () => {
  const { create, read, hurry, library, post, token } = await openShopOf()
  const { items } = await library('type=video&first=50')
  const item = items.find(({ durationMs, product }) => durationMs && product === 'stone-teapot')
  if (!item?.durationMs) throw new Error('The Library has no video of the teapot')
  const ordered = {
    request: `Make 7 pictures like “${item.name}” of the Stone teapot, 30 seconds each`,
    autoExecute: true,
    referenceAssetId: item.id,
  }
  const workOf = async (body: object) => {
    const { id } = await create({ ...ordered, ...body })
    await hurry(id)
    const { plans, ticket } = await read(id)
    expect(ticket.execution.startedAt).not.toBeNull()
    return plans.flatMap(({ planSteps }) =>
      planSteps.filter(({ cost }) => cost === 'paid').map(({ args }) => args),
    )
  }
  const work = { media: 'video', duration_sec: Math.round(item.durationMs / 1000) }
  const mug = { product: 'speckle-mug', productName: 'Speckle mug' }
  expect(await workOf({ recreate: { ...mug, count: 2 } })).toMatchObject([
    { ...work, count: 2, product_slug: 'speckle-mug' },
  ])
  // The words that the page sends.
  const request = `Make 1 video of Speckle mug that follows “${item.name}”.`
  expect(await workOf({ request, recreate: { ...mug, count: 1 } })).toHaveLength(1)
  const change = {
    request: `Make 7 pictures like “${item.name}” of the Stone teapot, but brighter`,
  }
  expect(await workOf(change)).toMatchObject([{ ...work, count: 1, product_slug: 'stone-teapot' }])
  // A longer video has another price.
  expect((await post('/api/tickets', ordered, token)).error.code).toBe('CONFLICT')
})

test('further words for a waiting video of another product keep its length and number', async () => {
  const { create, read, act, hurry, library } = await openShopOf()
  const { items } = await library('type=video&first=50')
  const item = items.find(({ product }) => product === 'stone-teapot')
  const { id } = await create({
    request: `Make 2 videos of Speckle mug that follow “${item?.name}”.\nWith a dog`,
    autoExecute: true,
    referenceAssetId: item?.id,
    recreate: { product: 'speckle-mug', productName: 'Speckle mug', count: 2 },
  })
  const seconds = Math.round((item?.durationMs ?? 0) / 1000)
  for (const [text, counts] of [
    ['Slower', [2]],
    ['And a picture', [2, 1]],
  ] as const) {
    await hurry(id)
    await act(id, 'messages', { text })
    await hurry(id)
    const steps = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
    expect(steps?.map(({ args }) => args.count)).toEqual(counts)
    expect(steps?.[0]?.args.duration_sec).toBe(seconds)
  }
})

test('after a change to a Library video, the chat asks which product a new one is for', async () => {
  const { create, read, act, hurry, library, post, token } = await openShopOf()
  const { items } = await library('type=video&first=50')
  const referenceAssetId = items.find(({ product }) => product === 'stone-teapot')?.id
  const { id } = await create({ request: 'Brighter', autoExecute: true, referenceAssetId })
  await hurry(id)
  for (let left = waiting(await read(id)); left.length > 0; left = waiting(await read(id))) {
    await act(id, 'variants/approve', { variantIds: left })
    await hurry(id)
  }
  await post('/api/products', { name: 'Rust mug' }, token)
  await act(id, 'messages', { text: 'Now a video of the mug' })
  await hurry(id)
  expect((await read(id)).messages.at(-1)?.question?.text).toBe('Which product is this for?')
})

test('a video for another product looks and sounds like the one that it follows, and says the same', async () => {
  const { create, read, act, hurry, library } = await openShopOf()
  const request = 'A square video of the Fireside gift box in warm light that says “Free gift wrap”'
  const { id: first } = await create({ request, autoExecute: true })
  await hurry(first)
  const frames = { variantIds: waiting(await read(first)), step: 'keyframes' }
  await act(first, 'variants/approve', frames)
  await hurry(first)
  const { items } = await library('type=video&first=1')
  const follow = async (notes: string) => {
    const { id } = await create({
      request: `Make 1 video of Speckle mug that follows “${items[0]?.name}”.\n${notes}`,
      autoExecute: true,
      referenceAssetId: items[0]?.id,
      recreate: { product: 'speckle-mug', productName: 'Speckle mug', count: 1 },
    })
    await hurry(id)
    return id
  }
  const wishes = { lines: ['Free gift wrap'], tone: 'warm', pace: 'slow', music: null }
  const order = { shape: '1:1', takes: [{ wishes }] }
  const { ticket, plans } = await read(await follow('Slower, without music'))
  expect(ticket.execution.startedAt).not.toBeNull()
  expect(plans[0]?.planSteps.at(-1)?.args).toMatchObject({ order })

  const waits = await follow('With a dog')
  await act(waits, 'messages', { text: 'Slower, without music' })
  await hurry(waits)
  expect((await read(waits)).plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject({ order })
})

test('all videos for another product say what the followed one says, unless that was ready-made', async () => {
  const { create, read, act, hurry, library } = await openShopOf()
  const { id: first } = await create({ request: 'A video of the Fluted vase', autoExecute: true })
  for (const step of ['keyframes', 'video']) {
    await hurry(first)
    await act(first, 'variants/approve', { variantIds: waiting(await read(first)), step })
  }
  const { items } = await library('type=video&first=50')
  const follow = async (isFollowed: (item: (typeof items)[number]) => boolean) => {
    const item = items.find(isFollowed)
    const { id } = await create({
      request: `Make 2 videos of Speckle mug that follow “${item?.name}”.`,
      autoExecute: true,
      referenceAssetId: item?.id,
      recreate: { product: 'speckle-mug', productName: 'Speckle mug', count: 2 },
    })
    await hurry(id)
    return (await read(id)).ticket.variants
  }
  const [one, other] = await follow(({ ticketId }) => ticketId === `remote-${first}`)
  expect(one?.script).toBe(other?.script)
  expect(one?.keyframeUrl).not.toBe(other?.keyframeUrl)

  const [like] = await follow(({ name }) => name === 'October in a jar')
  expect(like?.script).toMatch(/Speckle mug/)
  expect(like?.script).not.toMatch(/October|December|Autumn/)
})

const OWN_SCRIPT = `Product: Fluted vase [fluted-vase]
Make: 1 video
Scripts:
Video 1 · In use · 15 s · Opening: Mine. / Middle: The Fluted vase stays here. Thrown on a wheel, fluted by hand. / Last line: Fluted vase, 64 $
Length: 0:15 (15 s)
Layout: Tall, 9:16`

test.each([
  ['A video of the Fluted vase, 20% off', undefined, '20% off.'],
  [
    'A video of the Fluted vase, 20% off',
    'Change “20% off” to “20% off until Friday”',
    '20% off until Friday.',
  ],
  ['A video of the Merino scarf', undefined, 'Keys.'],
  ['A video of the Merino scarf, 20% off', 'Other words on screen', '20% off.'],
  [OWN_SCRIPT, undefined, 'Mine.","script":"Mine. The Fireside gift box stays here. Fireside'],
])(
  'after “%s” and “%s”, a video for another product opens with “%s” and says nothing of the first one',
  async (request, change, opening) => {
    const { create, read, act, hurry, library, post, token } = await openShopOf()
    const description = 'A soft scarf made of merino wool from a farm in Wales.'
    await post('/api/products', { name: 'Merino scarf', description }, token)
    const { id } = await create({ request, autoExecute: true })
    for (const message of [undefined, change, undefined]) {
      await hurry(id)
      const variantIds = waiting(await read(id))
      if (variantIds.length === 0) continue
      await act(id, `variants/${message ? 'decline' : 'approve'}`, { variantIds, message })
    }
    const [item] = (await library(`ticket=remote-${id}`)).items
    const next = await create({
      request: `Make 1 video of Fireside gift box that follows “${item?.name}”.`,
      autoExecute: true,
      referenceAssetId: item?.id,
      recreate: { product: 'fireside-gift-box', productName: 'Fireside gift box', count: 1 },
    })
    await hurry(next.id)
    const made = JSON.stringify((await read(next.id)).plans[0]?.planSteps.at(-1)?.args)
    expect(made).toContain(`"line":"${opening}`)
    expect(made).not.toMatch(/fluted by hand|merino wool/)
  },
)

test('a change leaves the rest as it was, also once the chat and the product are deleted', async () => {
  const { create, read, hurry, library, post, token } = await openShopOf()
  const request = 'A square picture of the Dusk lamp that says “Only today”'
  const { id: first } = await create({ request, autoExecute: true })
  await hurry(first)
  const [item] = (await library(`ticket=remote-${first}`)).items
  const change = async () => {
    const asked = { request: 'Brighter', autoExecute: true, referenceAssetId: item?.id }
    const { id } = await create(asked)
    await hurry(id)
    return (await read(id)).plans[0]?.planSteps.at(-1)?.args
  }
  const before = await change()
  const wishes = { lines: ['Only today'], shape: '1:1', tone: 'light' }
  expect(before).toMatchObject({ shown: { name: 'Dusk lamp' }, order: { takes: [{ wishes }] } })

  await post(`/api/tickets/${first}`, undefined, token, 'DELETE')
  await post('/api/products/dusk-lamp', undefined, token, 'DELETE')
  expect(await change()).toEqual(before)
})

test.each(['A square video of the Dusk lamp', 'A square video of the Dusk lamp without words'])(
  'after “%s”, other words can be asked for, also once the product is deleted',
  async (ordered) => {
    const { create, read, act, hurry, library, post, token } = await openShopOf()
    const { id: first } = await create({ request: ordered, autoExecute: true })
    for (const step of ['keyframes', 'video']) {
      await hurry(first)
      await act(first, 'variants/approve', { variantIds: waiting(await read(first)), step })
    }
    const [film] = (await library(`ticket=remote-${first}`)).items
    await post('/api/products/dusk-lamp', undefined, token, 'DELETE')
    const request = 'Other words on screen'
    const { id } = await create({ request, autoExecute: true, referenceAssetId: film?.id })
    await hurry(id)
    const lines = expect.arrayContaining([expect.any(String)])
    const args = (await read(id)).plans[0]?.planSteps.at(-1)?.args
    expect(args).toMatchObject({ order: { takes: [{ wishes: { lines } }] } })
  },
)

test('every change that the Library offers is made', async () => {
  const { create, read, hurry, library, upload } = await openShopOf()
  const { items } = await library('first=100')
  const { id: photo } = await upload('mug.png', 'image/png')
  const start = async (media: string, request: string, attachmentIds: string[] = []) => {
    const item = items.find((one) => one.media === media)
    const asked = { request, autoExecute: true, referenceAssetId: item?.id, attachmentIds }
    const { id } = await create(asked)
    await hurry(id)
    return (await read(id)).ticket.execution.startedAt !== null
  }
  const asked: Parameters<typeof start>[] = [
    ['video', 'Another opening, Other words on screen, Other music, Calmer pace, Another place'],
    ['video', 'Another opening'],
    ['video', 'Other words on screen'],
    ['image', 'Other words, Another background, More of the product, Brighter, Calmer'],
    ['video', 'Use the attached pictures.', [photo]],
  ]
  const started = await Promise.all(asked.map((one) => start(...one)))
  expect(started).toEqual(asked.map(() => true))
})

test('a film of the Library gets the logo that comes with “The logo is missing”', async () => {
  const { create, read, hurry, library, upload } = await openShopOf()
  const film = (await library('first=100')).items.find(({ media }) => media === 'video')
  const { id: logo } = await upload('IMG_1.png', 'image/png')
  const asked = { request: 'The logo is missing', referenceAssetId: film?.id }
  const { id } = await create({ ...asked, attachmentIds: [logo] })
  await hurry(id)
  const args = (await read(id)).plans[0]?.planSteps.at(-1)?.args
  expect(args).toMatchObject({ shown: { logo: expect.stringContaining(logo) } })
})

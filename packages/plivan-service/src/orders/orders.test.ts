import { CreditsSchema } from '@plivan/contract/records/credits.ts'
import { expect, test } from 'vitest'
import { openShopOf, readAs, waiting } from '../testing/open-shop.ts'

const BRIEF = `Product: Hearth candle [hearth-candle]
Make: 2 videos
Video types: 1 gift reaction, 1 close-up
Theme: Christmas
Look and sound:
Video 1 · Gift reaction · Living room, full sentences
Video 2 · Close-up · Very close, soft light, few words
Scripts:
Video 1 · Gift reaction · 30 s · Opening: She said no presents. / Middle: Then this. / Last line: Hearth candle, $28.
Video 2 · Close-up · 30 s · Opening: Look closer. / Middle: Closer. / Last line: Hearth candle, $28.
Length: 0:30 (30 s)
Layout: Square, 1:1
Quality: 1080p
Notes:
Make: 8 images
A red ribbon`

test('exactly what the wizard ordered is made, and paid for', async () => {
  const { create, hurry, read, act, library, get, token } = await openShopOf()
  const balance = async () =>
    readAs(CreditsSchema, await (await get('/api/credits', token)).json()).balance ?? 0
  const before = await balance()
  const { id } = await create({ request: BRIEF, labels: ['plivan'], autoExecute: true })
  await hurry(id)
  expect(before - (await balance())).toBe(2 * 450)
  const frames = waiting(await read(id))
  expect(frames).toHaveLength(2)
  await act(id, 'variants/approve', { variantIds: frames, step: 'keyframes' })
  await hurry(id)
  const { items } = await library('type=video&first=2')
  expect(
    items.map(({ name, product, width, height, durationMs }) => [
      name,
      product,
      width,
      height,
      durationMs,
    ]),
  ).toEqual([
    ['She said no presents', 'hearth-candle', 1080, 1080, 30_000],
    ['Look closer', 'hearth-candle', 1080, 1080, 30_000],
  ])
})

test('of a product that the application has picked, as many videos are made as it said', async () => {
  const { create, read, hurry } = await openShopOf()
  const request = [
    'Product: Hearth candle [hearth-candle]',
    'Make: 3 videos',
    'Notes:',
    'Picked by Zorvel Marketing: it has no ad yet. Make 3 fresh ad videos of the product.',
  ].join('\n')
  const { id } = await create({ request, labels: ['plivan'], autoExecute: true })
  await hurry(id)
  const { ticket, plans } = await read(id)
  expect(ticket.execution.startedAt).not.toBeNull()
  expect(plans[0]?.planSteps.at(-1)?.args).toMatchObject({ count: 3 })
})

const MUG_BRIEF = BRIEF.replace('Hearth candle [hearth-candle]', 'Blue mug [blue-mug]')

test.each([
  ['the wizard', MUG_BRIEF, ['plivan'], ['She said no presents', 'Look closer']],
  [
    'a chat',
    'Three pictures of the blue mug',
    [],
    ['Good enough for guests', 'Look closer', 'Wait for the light'],
  ],
])(
  '%s never shows another product instead of one without a photo',
  async (_, request, labels, names) => {
    const { create, hurry, read, act, post, get, token } = await openShopOf()
    await post('/api/products', { name: 'Blue mug' }, token)
    const { id } = await create({ request, labels, autoExecute: true })
    await hurry(id)
    const first = await read(id)
    const pictures = await Promise.all(
      first.ticket.variants.map(async ({ url }) => (await get(new URL(url ?? '').pathname)).text()),
    )
    expect(first.ticket.variants.map(({ name }) => name)).toEqual(names)
    for (const picture of pictures) expect(picture).toMatch(/^<svg(?!.*<image).*<text/s)

    if (first.ticket.execution.gate !== 'keyframes') return
    await act(id, 'variants/approve', { variantIds: waiting(first), step: 'keyframes' })
    await hurry(id)
    const film = await get(new URL((await read(id)).ticket.variants.at(-1)?.url ?? '').pathname)
    expect(film.headers.get('content-type')).toBe('video/mp4')
    // Without a browser that draws it this is a stand-in, which nobody must keep.
    expect(film.headers.get('cache-control')).toBe('no-store')
  },
)

test('the product of an order stands once on the one photo that came with it', async () => {
  const { create, upload } = await openShopOf()
  const { id } = await upload('candle.png', 'image/png')
  const order = { request: BRIEF, labels: ['plivan'] }
  const about = async (attachmentIds: string[]) =>
    (await create({ ...order, attachmentIds })).photoProducts?.map(({ number }) => number)
  expect(await about([id])).toEqual([1])
  expect(await about([])).toEqual([null])
})

test('a type of the operator’s own that nobody here can draw waits for a yes', async () => {
  const { create, hurry, read } = await openShopOf()
  const request = `Product: Hearth candle [hearth-candle]
Make: 2 images
Scenes: 1 picture from close by, 1 “On a model”
Words on the picture: none
Layout: Portrait, 4:5`
  const { id } = await create({ request, labels: ['plivan'], autoExecute: true })
  await hurry(id)
  const { plans, ticket } = await read(id)
  expect(ticket.execution.status).toBe('idle')
  expect(plans[0]?.brief).toMatch(
    /^I cannot add the model, .*“Picture from close by” and “Studio picture”/,
  )
})

test('the script of a film with somebody’s own words has no others', async () => {
  const { create, hurry, read } = await openShopOf()
  const request = 'A video of the Hearth candle that says “Winter is over”'
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  expect((await read(id)).ticket.variants.map(({ script }) => script)).toEqual(['Winter is over'])
})

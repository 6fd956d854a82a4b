import { CreditsSchema } from '@plivan/contract/records/credits.ts'
import { expect, test } from 'vitest'
import { drawnFrom } from '../media/made/made-files.ts'
import { nameInAddress } from '../media/public-files.ts'
import { openShopOf, readAs, waiting } from '../testing/open-shop.ts'
import { OrderSchema } from './order.ts'

const LAMP_AND_MUG = 'A video of the Dusk lamp and the Speckle mug'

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
Warm light, the second one slower`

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

test.each([
  [{ price: 3200 }, { name: 'Hearth candle', price: '$32' }],
  [{ price: null }, { name: 'Hearth candle', price: '' }],
  [{ name: 'Ember candle' }, { name: 'Ember candle', price: '$28' }],
])(
  'an order that waits while its product changes to %j keeps its scripts',
  async (change, shown) => {
    const { create, hurry, read, act, refusal, post, token } = await openShopOf()
    const { id } = await create({ request: BRIEF, labels: ['plivan'] })
    await hurry(id)
    await post('/api/products/hearth-candle', change, token, 'PATCH')
    expect(await refusal(id, 'plan/approve')).toBe('CONFLICT')
    await act(id, 'plan/approve')
    await act(id, 'execute')
    await hurry(id)
    const { url } = (await read(id)).ticket.variants[1] ?? {}
    const lines = ['Look closer.', 'Closer.']
    expect(drawnFrom(nameInAddress(url ?? ''))?.words).toMatchObject({ lines, ...shown })
  },
)

test.each([
  ['Only $28', 'Only $32'],
  ['Was $28, now $32', 'Was $28, now $32'],
])('“%s” in a waiting order becomes “%s” when the product’s price changes', async (said, words) => {
  const { create, hurry, read, act, post, token } = await openShopOf()
  const request = `Product: Hearth candle [hearth-candle]
Make: 1 image
Words on the picture (exactly): “${said}”
Layout: Square, 1:1`
  const { id } = await create({ request, labels: ['plivan'] })
  await hurry(id)
  await post('/api/products/hearth-candle', { price: 3200 }, token, 'PATCH')
  await act(id, 'messages', { text: 'Darker, please' })
  await hurry(id)
  const [making] = (await read(id)).plans.at(-1)?.planSteps.slice(-1) ?? []
  expect(making?.args).toMatchObject({ order: { words } })
})

test.each([
  'Two videos of the Blue bowl',
  `Product: Blue bowl [blue-bowl]
Make: 2 images
Scenes: 1 studio picture, 1 gift picture
Layout: Portrait, 4:5`,
])('the same order in another chat gets different files: “%s”', async (request) => {
  const { create, hurry, read, post, token } = await openShopOf()
  await post('/api/products', { name: 'Blue bowl', price: 3800, currency: 'USD' }, token)
  const made = new Set<string | null>()
  for (let again = 0; again < 2; again += 1) {
    const { id } = await create({ request, labels: ['plivan'], autoExecute: true })
    await hurry(id)
    for (const { url } of (await read(id)).ticket.variants) made.add(url)
  }
  expect(made.size).toBe(4)
})

test.each([
  [BRIEF, { media: 'video', count: 1, duration_sec: 30 }],
  [
    'Product: Hearth candle [hearth-candle]\nMake: 2 images\nLayout: Portrait, 4:5',
    { media: 'image', count: 1 },
  ],
])('“One more” after an order makes one of the same kind: %s', async (request, args) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request })
  await act(id, 'messages', { text: 'One more' })
  await hurry(id)
  const making = (await read(id)).plans.at(-1)?.planSteps.at(-1)
  expect(making?.args).toMatchObject({ ...args, product_slug: 'hearth-candle' })
})

test.each([
  ['Put 20% off in both videos', /^I cannot follow “20% off”/],
  ['For Valentine’s Day', /^I cannot follow “Valentine’s Day”/],
  ['For Christmas, and brighter', /^(?!.*cannot follow)/],
])(
  'with scripts written for Christmas, a plan names what it leaves out of “%s”',
  async (text, told) => {
    const { create, hurry, read, act } = await openShopOf()
    const request = `${BRIEF}, until Sunday`
    const { id } = await create({ request, labels: ['plivan'], autoExecute: true })
    await hurry(id)
    await act(id, 'messages', { text })
    await hurry(id)
    const { plans } = await read(id)
    expect(plans).toHaveLength(2)
    expect(plans[1]?.brief).toMatch(told)
  },
)

test.each([
  ['Two videos of the Fluted vase for our January sale, 20% off', [true, true]],
  ['Two videos of the Fluted vase, 6 seconds, 20% off', [true, true]],
  ['Two videos of the Fluted vase, one with 20% off', [true, false]],
  ['Two videos of the Fluted vase, each one with 20% off', [true, true]],
])(
  'the videos of “%s” have different scripts, and mention the offer: %j',
  async (request, told) => {
    const { create, hurry, read } = await openShopOf()
    const { id } = await create({ request, autoExecute: true })
    await hurry(id)
    const order = OrderSchema.parse((await read(id)).plans[0]?.planSteps.at(-1)?.args.order)
    const scripts = order.takes.map(({ script }) => script)
    expect(scripts.map((script) => /^(?:January sale: )?20% off\. /.test(script))).toEqual(told)
    expect(new Set(scripts).size).toBe(2)
  },
)

const UNWRITTEN = BRIEF.replace(/Scripts:.*?(?=Length)/s, '')
const PICTURES = `Product: Hearth candle [hearth-candle]
Make: 2 images
Words on the picture (exactly): “Back in stock”
Layout: Portrait, 4:5
Notes:
Warm light`
const PRICED = PICTURES.replace('Back in stock', '$28')
const SHIPPED = PICTURES.replace('Back in stock', 'Free shipping over $50')

test.each<[notes: string[], lines: string[] | undefined, brief?: string]>([
  [['Also say “Every Saturday”'], ['She said no presents.', 'Then this.', 'Every Saturday']],
  [['Change “Then this” to “Then that”'], ['She said no presents.', 'Then that.']],
  [['Add “Free shipping” to the last one'], undefined],
  [
    ['Add “Free shipping” to the first one'],
    ['She said no presents.', 'Then this.', 'Free shipping'],
  ],
  [['And one more video of the Speckle mug that says “Hello”'], undefined],
  [
    ['Also say “Every Saturday”', 'And a picture that says “Hello”'],
    ['She said no presents.', 'Then this.', 'Every Saturday'],
  ],
  // The first note leads to a question and is never followed.
  [
    ['Say “Hello” or “Hi”', 'Also say “Every Saturday”'],
    ['She said no presents.', 'Then this.', 'Every Saturday'],
  ],
  [['Change “Hearth candle” to “Hearth candle XL”'], undefined],
  [['Also say “Every Saturday”'], ['Every Saturday'], UNWRITTEN],
  [['Also say “Every Saturday”'], ['Back in stock', 'Every Saturday'], PICTURES],
  [['Put the price on it'], ['Back in stock', '$28'], PICTURES],
  [['For Christmas', 'Add “Hello”'], ['Back in stock', 'Hello', 'Christmas'], PICTURES],
  [['The price is now $24'], ['$24'], PRICED],
  [['Without words', 'Put the price on it'], ['$28'], PICTURES],
  [
    ['Add “Hello”', 'For Christmas'],
    ['She said no presents.', 'Then this.', 'Hello'],
  ],
  [
    ['Add “Free shipping” to the first one', 'Add “Free shipping” to both'],
    ['She said no presents.', 'Then this.', 'Free shipping'],
  ],
  [['Put the price on it'], ['Free shipping over $50', '$28'], SHIPPED],
])('%j changes nothing else in the words of an order', async (notes, lines, brief = BRIEF) => {
  const { create, hurry, read, act } = await openShopOf()
  const request = `${brief}, until Sunday`
  const { id } = await create({ request, labels: ['plivan'], autoExecute: true })
  await hurry(id)
  for (const text of notes) {
    await act(id, 'messages', { text })
    await hurry(id)
    const asked = (await read(id)).messages.at(-1)
    if (asked?.question) await act(id, 'answer', { messageId: asked.id, skip: true })
    await hurry(id)
  }
  const steps = (await read(id)).plans.at(-1)?.planSteps ?? []
  const written = steps.find(({ args }) => args.product_slug === 'hearth-candle')?.args
  expect(OrderSchema.parse(written?.order).takes[0]?.wishes?.lines).toEqual(lines)
})

test.each([
  ['', [['20% off'], undefined], 'Among them: one with “20% off”.'],
  [
    ' for our summer sale',
    [['Summer sale: 20% off'], ['Summer sale']],
    'They say “Summer sale: 20% off” and “Summer sale”.',
  ],
])('of two pictures%s, only one shows the discount', async (what, lines, brief) => {
  const { create, hurry, read } = await openShopOf()
  const request = `Two pictures of the Speckle mug${what}, one with 20% off`
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  const [plan] = (await read(id)).plans
  const { takes } = OrderSchema.parse(plan?.planSteps.at(-1)?.args.order)
  expect(takes.map(({ wishes }) => wishes?.lines)).toEqual(lines)
  expect(plan?.brief).toContain(brief)
})

test.each(['Two videos', 'Three pictures'])(
  '“%s” without a product come from the shop’s ready creatives',
  async (request) => {
    const { create, hurry, read } = await openShopOf()
    const { id } = await create({ request, autoExecute: true })
    await hurry(id)
    const making = (await read(id)).plans[0]?.planSteps.at(-1)
    expect(making?.args).toHaveProperty('count')
    expect(making?.args).not.toHaveProperty('order')
  },
)

test('a film that opens with the offer continues with the chosen idea', async () => {
  const { create, hurry, read, act, post, token } = await openShopOf()
  await post('/api/products', { name: 'Blue bowl', price: 3800, currency: 'USD' }, token)
  const { id } = await create({ request: 'A video of the Blue bowl for our winter sale, 20% off' })
  await hurry(id)
  const asked = (await read(id)).messages.at(-1)
  await act(id, 'answer', { messageId: asked?.id, text: 'Let’s take the second one' })
  await hurry(id)
  const [plan] = (await read(id)).plans
  const [take] = OrderSchema.parse(plan?.planSteps.at(-1)?.args.order).takes
  expect(take?.script).toContain(`20% off. ${asked?.question?.options?.[1]?.label}. `)
})

test('notes on an order are followed, and the plan names what it cannot follow before anything is paid', async () => {
  const { create, hurry, read } = await openShopOf()
  const orderWith = async (notes: string) => {
    const request = BRIEF.replace(/(?<=Notes:\n).*/s, notes)
    const { id } = await create({ request, labels: ['plivan'], autoExecute: true })
    await hurry(id)
    const { ticket, plans } = await read(id)
    const { args } = plans[0]?.planSteps.at(-1) ?? {}
    const wishes = OrderSchema.parse(args?.order).takes.map((take) => take.wishes)
    return { isBegun: ticket.execution.startedAt !== null, brief: plans[0]?.brief, args, wishes }
  }
  expect(await orderWith('Warm light, the second one slower')).toMatchObject({
    isBegun: true,
    wishes: [
      { isGift: true, tone: 'warm' },
      { tone: 'warm', pace: 'slow' },
    ],
  })
  expect(await orderWith('Make: 8 images\nA red ribbon, 10 seconds')).toMatchObject({
    isBegun: false,
    brief: expect.stringMatching(/^I cannot follow “red ribbon”.* stays as it was ordered\./),
    args: { media: 'video', count: 2, duration_sec: 30 },
  })
  const priced = { script: expect.stringMatching(/Hearth candle, \$24\.$/) }
  expect(await orderWith('It costs $24 now')).toMatchObject({
    isBegun: true,
    args: { shown: { price: '$24' }, order: { takes: [priced, priced] } },
  })
  // The scripts are unchanged.
  expect(await orderWith('Say “Made in Vermont”')).toMatchObject({
    isBegun: false,
    brief: expect.stringMatching(/^I cannot follow “Made in Vermont”/),
  })
  expect(await orderWith('Leave out “presents”')).toMatchObject({
    isBegun: false,
    brief: expect.stringMatching(/^I cannot follow “without presents”/),
  })
})

test.each([
  ['Free shipping over $50', 'With the price', 'price'],
  ['Only $28 today', 'It costs $28', undefined],
  ['$28', 'Was $40, now $28', '$40'],
])(
  'an order of pictures that say “%s”, with the note “%s”, leaves out: %s',
  async (words, note, missing) => {
    const { create, hurry, read } = await openShopOf()
    const request = PICTURES.replace('Back in stock', words).replace(/(?<=Notes:\n).*/s, note)
    const { id } = await create({ request, labels: ['plivan'], autoExecute: true })
    await hurry(id)
    const { ticket, plans } = await read(id)
    expect(ticket.execution.startedAt === null).toBe(missing !== undefined)
    expect(plans[0]?.brief?.match(/^I cannot follow “(.*?)”/)?.[1]).toBe(missing)
  },
)

test.each(['Hearth candle [hearth-candle]', 'Hearth candle (new in the shop)'])(
  'a message to a waiting order of the “%s” changes only what it names, also after a new name',
  async (product) => {
    const { create, hurry, read, act, post, token } = await openShopOf()
    const request = `${BRIEF.replace('Hearth candle [hearth-candle]', product)}\nA red ribbon`
    const { id } = await create({ request, labels: ['plivan'], autoExecute: true })
    await hurry(id)
    await post('/api/products/hearth-candle', { name: 'Fireside' }, token, 'PATCH')
    await act(id, 'messages', { text: 'Darker, please' })
    await hurry(id)
    const takes = [
      { name: 'She said no presents', wishes: { tone: 'dark' } },
      { name: 'Look closer' },
    ]
    expect((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject({
      count: 2,
      duration_sec: 30,
      order: { shape: '1:1', takes },
    })
  },
)

test.each([
  [
    PICTURES.replace('Layout', 'Scenes: 1 picture in a room, 1 gift picture\nLayout'),
    'One more',
    { words: 'Back in stock', takes: [{ scene: 'room' }, { scene: 'gift' }, { scene: 'studio' }] },
  ],
  [
    BRIEF,
    'Make it 3 videos',
    {
      takes: [
        { name: 'She said no presents' },
        { name: 'Look closer' },
        { name: 'The room was fine' },
      ],
    },
  ],
  [BRIEF, 'One more, 10 seconds long', { takes: [{ name: 'The room was fine' }] }],
  [
    PICTURES,
    'One more with 20% off',
    {
      takes: [{ wishes: {} }, { wishes: {} }, { wishes: { lines: ['Back in stock', '20% off'] } }],
    },
  ],
])('with the order “%s” waiting, “%s” adds an ad of its own', async (brief, text, order) => {
  const { create, hurry, read, act } = await openShopOf()
  const request = `${brief}, until Sunday`
  const { id } = await create({ request, labels: ['plivan'], autoExecute: true })
  await hurry(id)
  await act(id, 'messages', { text })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject({
    count: order.takes.length,
    order,
  })
})

test('a changed film keeps the music that its order has named', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const request = BRIEF.replace('Scripts:', 'Music: dreamy\nScripts:')
  const id = await put('done', { request })
  await act(id, 'messages', { text: 'Make the second one end with “Made by hand”' })
  await hurry(id)
  const making = (await read(id)).plans.at(-1)?.planSteps.at(-1)
  expect(making?.args).toMatchObject({ count: 1, order: { music: 'dreamy' } })
})

test('an order copied into a chat is for the product that it names', async () => {
  const { create, hurry, read } = await openShopOf()
  const request = BRIEF.replace('Hearth candle [hearth-candle]', 'speckle mug')
  const { id } = await create({ request })
  await hurry(id)
  expect((await read(id)).plans[0]?.planSteps.at(-1)?.args).toMatchObject({
    product_slug: 'speckle-mug',
    count: 2,
    order: { shape: '1:1', takes: [{ name: 'She said no presents' }, { name: 'Look closer' }] },
  })
})

test('a product that the application picked gets as many videos as it announced', async () => {
  const { create, read, hurry } = await openShopOf()
  const request = [
    'Product: Fig & Cedar diffuser [fig-reed-diffuser]',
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

test('all videos of a plan are as tall as it says, whatever films are ready', async () => {
  const { create, read, hurry } = await openShopOf()
  const { id } = await create({ request: 'Two videos of the Stone teapot', autoExecute: true })
  await hurry(id)
  const [plan] = (await read(id)).plans
  expect(plan?.assumptions).toContain('Tall, 9:16')
  expect(plan?.planSteps.at(-1)?.args).toMatchObject({ order: { shape: '9:16' } })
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
    // Without a browser to draw the film, the service sends a placeholder, which must not be
    // cached.
    expect(film.headers.get('cache-control')).toBe('no-store')
  },
)

test('the product of an order belongs to the one photo that came with it', async () => {
  const { create, upload } = await openShopOf()
  const { id } = await upload('candle.png', 'image/png')
  const order = { request: BRIEF, labels: ['plivan'] }
  const about = async (attachmentIds: string[]) =>
    (await create({ ...order, attachmentIds })).photoProducts?.map(({ number }) => number)
  expect(await about([id])).toEqual([1])
  expect(await about([])).toEqual([null])
})

test.each([
  ['A red ribbon', 'red ribbon'],
  ['Show a red ribbon', 'red ribbon'],
  ['With the price', 'price'],
])(
  'an order that came with the product’s photo waits if its note “%s” cannot be followed',
  async (note, told) => {
    const { create, hurry, read, act, upload, post, token } = await openShopOf()
    await post('/api/settings/spend-approval', { ask: false }, token, 'PUT')
    const photo = await upload('bowl.png', 'image/png')
    const saved = await post(`/api/uploads/${photo.id}/library`, { name: 'Bowl' }, token)
    await post('/api/products', { name: 'Blue bowl', imageAssetId: saved.id }, token)
    const { id } = await create({
      request: `Product: Blue bowl (new in the shop)
Make: 1 image
Layout: Portrait, 4:5
Notes:
${note}`,
      labels: ['plivan'],
      attachmentIds: [photo.id],
      attachmentRoles: { [photo.id]: 'product' },
      autoExecute: true,
    })
    await hurry(id)
    await act(id, 'messages', { text: 'One more' })
    await hurry(id)
    const { plans, ticket } = await read(id)
    expect(ticket.execution.startedAt).toBeNull()
    expect(plans[0]?.brief).toContain(`I cannot follow “${told}”`)
  },
)

test.each([
  ['On a model', false, 'I cannot add the model, '],
  ['A dog steals it', false, 'I cannot follow “dog steals”, '],
  ['On a plate', false, 'I cannot follow “plate”, '],
  ['Garden table', false, 'I cannot follow “Garden table”, '],
  ['Packshot', true, ''],
  ['A gift for a friend', true, '', 'A gift for a friend'],
])(
  'an order of pictures with the operator’s own type “%s” begins by itself: %s',
  async (own, isBegun, told, name = 'Studio picture') => {
    const { create, hurry, read } = await openShopOf()
    const request = `Product: Hearth candle [hearth-candle]
Make: 2 images
Scenes: 1 picture from close by, 1 “${own}”
Words on the picture: none
Layout: Portrait, 4:5`
    const { id } = await create({ request, labels: ['plivan'], autoExecute: true })
    await hurry(id)
    const { plans, ticket } = await read(id)
    expect(ticket.execution.startedAt !== null).toBe(isBegun)
    expect(plans[0]?.brief).toContain(told)
    expect(plans[0]?.brief).toContain(`“Picture from close by” and “${name}”`)
  },
)

test('the script of a film with the operator’s own words has no other words', async () => {
  const { create, hurry, read } = await openShopOf()
  const request = 'A video of the Hearth candle that says “Winter is over”'
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  expect((await read(id)).ticket.variants.map(({ script }) => script)).toEqual(['Winter is over'])
})

const JAR = ['A picture of the Fluted vase', 'Better than a jam jar'] as const
const SHOP_IDEA = 'Quiet things for loud weeks'

test.each([
  [...JAR, 'Make it square', ['Better than a jam jar.'], 'It says “Better than a jam jar.” Thrown'],
  [...JAR, 'Make it square and say “Spring”', ['Spring'], 'It says “Spring”.'],
  [...JAR, 'Make it square, without words', [], ''],
  [
    ...JAR,
    'Put the price on it',
    ['Better than a jam jar.', '$64'],
    'It says “Better than a jam jar.” “$64”',
  ],
  [`${JAR[0]} without words`, JAR[1], 'Put the price on it', ['$64'], 'It says “$64”.'],
  // This idea was made for the whole shop.
  ['A picture of the Potted fern', SHOP_IDEA, 'Wide', ['New season.'], 'It says “New season.”'],
  [
    'A video of the Potted fern, 20% off',
    SHOP_IDEA,
    'Make it 10 seconds',
    ['20% off.', 'Quiet things for loud weeks.', 'The room was fine.', 'Now it is finished.'],
    '20% off. Quiet things for loud weeks. ',
  ],
  ['A video of the Potted fern without words', SHOP_IDEA, 'Wide', [], 'It has no words. Happy'],
  // The Dog bowl has no photo.
  [
    'A picture of the Dog bowl',
    'Look closer',
    'Put the price on it',
    ['Look closer.', 'Dog bowl', '$32'],
    'It says “Look closer.” “Dog bowl” “$32”',
  ],
  [
    'A picture of the Dog bowl',
    'Dinner is ready',
    'Wide',
    ['Dinner is ready.', 'Dog bowl'],
    'It says “Dinner is ready.” “Dog bowl”',
  ],
])('“%s” with the idea “%s” says after “%s”: %j', async (request, idea, text, words, told) => {
  const { create, read, act, hurry, post, token } = await openShopOf()
  await post('/api/products', { name: 'Dog bowl', price: 3200, currency: 'USD' }, token)
  const { id } = await create({ request })
  await hurry(id)
  const question = (await read(id)).messages.at(-1)
  await act(id, 'answer', { messageId: question?.id, text: idea })
  await hurry(id)
  await act(id, 'messages', { text })
  await hurry(id)
  const { plans } = await act(id, 'plan/approve')
  expect(plans.at(-1)?.brief).toContain(told)
  await act(id, 'execute')
  await hurry(id)
  const [result] = (await read(id)).ticket.variants
  const drawn = drawnFrom(nameInAddress(result?.url ?? ''))
  expect(drawn?.words.lines).toEqual(words)
})

test.each([SHOP_IDEA, 'Everything must go'])(
  'both videos for a sale mention it, one with the idea “%s”, and no line is repeated',
  async (idea) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put('question', { request: 'Two videos of the Potted fern, 20% off' })
    const asked = (await read(id)).messages.at(-1)
    const answers = asked?.question?.questions?.map((item, at) => ({
      questionId: item.id,
      text: at === 0 ? idea : 'No',
    }))
    await act(id, 'answer', { messageId: asked?.id, answers })
    await hurry(id)
    const order = OrderSchema.parse((await read(id)).plans[0]?.planSteps.at(-1)?.args.order)
    const [first, second] = order.takes
    expect(first?.script).toContain(`20% off. ${idea}. `)
    expect(second?.script).toContain(`20% off. ${second?.line} `)
    expect(first?.script).not.toContain(second?.line)
  },
)

test.each([
  // A ready film of the whole shop would not show the fern.
  ['A video of the Potted fern', SHOP_IDEA],
  // The ready film without words has no price either.
  ['A video of the Dusk lamp with the price', 'The sun clocks off, without words'],
])('“%s” with the idea “%s” ends with the product and its price', async (request, idea) => {
  const { create, read, act, hurry } = await openShopOf()
  const { id } = await create({ request })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, text: idea })
  await hurry(id)
  const [plan] = (await read(id)).plans
  expect(plan?.brief).toMatch(/(?:Potted fern|the price), \$\d+\./)
  expect(plan?.planSteps.at(-1)?.args).toMatchObject({ order: { takes: [{ name: idea }] } })
})

test.each([
  [['The mug costs $19', 'The lamp costs $99'], { 'dusk-lamp': '$99', 'speckle-mug': '$19' }],
  [['The mug costs $19', 'The vase, not the mug'], { 'dusk-lamp': '$118', 'fluted-vase': '$64' }],
])('after %j each product of a plan has its own price', async (changes, prices) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('plan', { request: LAMP_AND_MUG })
  for (const text of changes) {
    await act(id, 'messages', { text })
    await hurry(id)
  }
  const { planSteps = [] } = (await read(id)).plans.at(-1) ?? {}
  const shown = planSteps.flatMap(({ args }) =>
    args.shown ? [[args.product_slug, args.shown]] : [],
  )
  expect(Object.fromEntries(shown)).toMatchObject(
    Object.fromEntries(Object.entries(prices).map(([slug, price]) => [slug, { price }])),
  )
})

test.each([
  [LAMP_AND_MUG, ['The lamp square', 'The mug slower'], ['1:1', '9:16']],
  ['Two pictures of the Fluted vase', ['The first one wide'], ['16:9', '4:5']],
])(
  'of “%s”, %j changes the shape of only those that it names',
  async (request, changes, shapes) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put('plan', { request })
    for (const text of changes) {
      await act(id, 'messages', { text })
      await hurry(id)
    }
    const { planSteps = [] } = (await read(id)).plans.at(-1) ?? {}
    const orders = planSteps.flatMap(({ args }) => OrderSchema.safeParse(args.order).data ?? [])
    expect(
      orders.flatMap(({ takes, shape }) => takes.map(({ wishes }) => wishes?.shape ?? shape)),
    ).toEqual(shapes)
  },
)

test('a plan and its jobs say what was asked for only one of the products', async () => {
  const { put, read, act, hurry, board } = await openShopOf()
  const id = await put('plan', { request: LAMP_AND_MUG })
  for (const text of ['Make them square', 'The mug one should be 10 seconds', 'The lamp darker']) {
    await act(id, 'messages', { text })
    await hurry(id)
  }
  expect((await read(id)).plans.at(-1)?.willDo).toBe(
    'Makes 1 video of the Dusk lamp (15 seconds, darker) and 1 video of the Speckle mug (10 seconds). All of them: square.',
  )
  await act(id, 'plan/approve')
  await act(id, 'execute')
  const { jobs } = (await read(id)).ticket
  const runs = (await board()).filter((run) => jobs.some((job) => job.remoteId === run.remoteId))
  expect(runs.map(({ params }) => params.video)).toEqual([
    { duration_sec: 15, aspect: '1:1' },
    { duration_sec: 10, aspect: '1:1' },
  ])
})

test.each([
  ['A video of the Speckle mug with 20% off and a video of the Dusk lamp', [true, false]],
  ['A video of the Speckle mug with 20% off and the same for the Dusk lamp', [true, true]],
  ['A video of the Speckle mug and a video of the Dusk lamp with 20% off', [true, true]],
])('of the two products in “%s”, these are reduced: %j', async (request, reduced) => {
  const { create, read, hurry } = await openShopOf()
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  const { planSteps = [] } = (await read(id)).plans[0] ?? {}
  const orders = planSteps.flatMap(({ args }) => OrderSchema.safeParse(args.order).data ?? [])
  expect(orders.map(({ takes }) => takes[0]?.script.startsWith('20% off'))).toEqual(reduced)
})

test.each([
  ['A picture of the Speckle mug with 20% off', ['20% off']],
  ['A picture of the Speckle mug with the price on it', ['$22']],
  ['A video of the Speckle mug with 20% off', ['20% off']],
  ['A video of the Speckle mug', []],
])('with the rule “No captions”, “%s” still says %j', async (request, lines) => {
  const { create, read, hurry, post, token } = await openShopOf()
  await post('/api/rules', { product: null, text: 'No captions' }, token, 'PUT')
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  const [plan] = (await read(id)).plans
  const { takes } = OrderSchema.parse(plan?.planSteps.at(-1)?.args.order)
  expect(takes[0]?.wishes?.lines).toEqual(lines)
})

test('a sentence of the description with a forbidden word is in no script', async () => {
  const { create, read, hurry, post, token } = await openShopOf()
  const description = 'A handmade soap. It smells of honey.'
  await post('/api/products', { name: 'Oat soap', description }, token)
  await post('/api/rules', { product: null, text: 'Never say “handmade”' }, token, 'PUT')
  const { id } = await create({ request: 'A video of the Oat soap', autoExecute: true })
  await hurry(id)
  const [plan] = (await read(id)).plans
  const { takes } = OrderSchema.parse(plan?.planSteps.at(-1)?.args.order)
  expect(takes[0]?.script).toMatch(/^(?!.*handmade).*It smells of honey\./)
})

import { CreditsSchema } from '@plivan/contract/records/credits.ts'
import { MetaTreeSchema } from '@plivan/contract/records/meta-tree.ts'
import { ProductsSchema } from '@plivan/contract/records/product.ts'
import { expect, test } from 'vitest'
import { drawnFrom } from '../media/made/made-files.ts'
import { nameInAddress } from '../media/public-files.ts'
import { openShopOf, readAs, waiting } from '../testing/open-shop.ts'

const STRANGER = 'new@mail.example'

async function openStranger() {
  const shop = await openShopOf(STRANGER)
  await shop.control('billing/plan', { email: STRANGER, plan: 'creator' })
  await shop.control('billing/credits', { email: STRANGER, balance: 2000 })
  const creditsLeft = async () =>
    readAs(CreditsSchema, await (await shop.get('/api/credits', shop.token)).json()).balance
  return { ...shop, creditsLeft }
}

test('the planner asks for a photo of an unknown product, which costs nothing until then', async () => {
  const { create, hurry, read, creditsLeft } = await openStranger()
  const { id } = await create({ request: 'Two pictures of my leather wallet', autoExecute: true })
  await hurry(id)
  const { messages } = await read(id)
  expect(messages.at(-1)?.question?.text).toBe('Do you have a photo of the leather wallet?')
  expect(await creditsLeft()).toBe(2000)
})

test('a product shown in an attached photo is listed from then on', async () => {
  const { create, hurry, upload, get, token, read, act } = await openStranger()
  const { id: photo } = await upload('tote.png', 'image/png')
  const first = await create({ request: 'A video for my Rowan tote', attachmentIds: [photo] })
  await hurry(first.id)
  const asked = (await read(first.id)).messages.at(-1)
  const idea = asked?.question?.options[2]
  await act(first.id, 'answer', { messageId: asked?.id, selectedOptionIds: [idea?.id] })
  await hurry(first.id)
  expect((await read(first.id)).plans[0]?.title).toBe(idea?.label)
  const { id } = await create({
    request: 'A video for my Rowan tote',
    attachmentIds: [photo],
    autoExecute: true,
  })
  await hurry(id)
  const { products } = readAs(ProductsSchema, await (await get('/api/products', token)).json())
  expect(products).toMatchObject([{ slug: 'rowan-tote', name: 'Rowan tote' }])
})

test('a shop that writes its prices in pounds pays Meta in pounds, for ads at home', async () => {
  const { create, control, post, get, token } = await openStranger()
  await create({ request: 'A video for my roses, £35' })
  await control('connections', { email: STRANGER, meta: true })
  await post('/api/meta/campaigns', { name: 'Roses', dailyBudget: 5 }, token)
  const tree = await get('/api/meta/campaigns?range=today&attribution=click_7d', token)
  const { currency, adsets } = MetaTreeSchema.parse(await tree.json())
  expect([currency, adsets[0]?.targeting.countries]).toEqual(['GBP', ['GB']])
})

test.each([
  ['A video for my Rowan tote with our logo', 'IMG_2.png', 'logo'],
  ['A video for my Rowan tote', 'our-logo_final.png', 'logo'],
  ['A video for my Rowan tote', 'anas-candles_logo2.png', 'logo'],
  ['Here is a new photo. A video for my Rowan tote with our logo', 'IMG_2.png', 'photo'],
  // There is no photo of the scarf yet.
  ['A video for my wool scarf with our logo', 'IMG_2.png', 'photo'],
])('in a shop with a photo of its tote, “%s” takes %s as a %s', async (request, file, place) => {
  const { create, hurry, read, act, upload } = await openStranger()
  const planned = async (text: string, photo: string) => {
    const { id } = await create({ request: text, attachmentIds: [photo] })
    await hurry(id)
    await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
    await hurry(id)
    return (await read(id)).plans[0]?.planSteps.at(-1)?.args
  }
  await planned('A video for my Rowan tote', (await upload('tote.png', 'image/png')).id)
  const { id: sent } = await upload(file, 'image/png')
  const args = await planned(request, sent)
  expect(args).toMatchObject({ shown: { [place]: expect.stringContaining(sent) } })
})

test.each([
  ['Leave the size out, people can ask', /^Nothing in it says “size”/],
  ['Remove the background', /^I cannot follow “Remove the background”/],
])('in a plan that never showed it, “%s” is answered with %s', async (text, answer) => {
  const { create, hurry, read, act, upload } = await openStranger()
  const { id: photo } = await upload('IMG_1.png', 'image/png')
  const request = 'A video for my suede jacket, size 12'
  const { id } = await create({ request, attachmentIds: [photo] })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
  await hurry(id)
  await act(id, 'messages', { text })
  await hurry(id)
  expect((await read(id)).messages.at(-1)?.text).toMatch(answer)
})

test.each([
  ['Yes please', true],
  ['Not now', false],
])(
  'after “%s” to the question about a logo, the plan says that none was sent: %s',
  async (text, isTold) => {
    const { create, hurry, read, act, upload } = await openStranger()
    const { id: photo } = await upload('IMG_1.png', 'image/png')
    const { id } = await create({ request: 'Two videos for my Rowan tote', attachmentIds: [photo] })
    await hurry(id)
    const answers = [{ questionId: 'logo', text }]
    await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, answers })
    await hurry(id)
    const { brief } = (await read(id)).plans[0] ?? {}
    expect(brief?.includes('I do not have your logo')).toBe(isTold)
  },
)

test('a logo is recognised by its file name, or because the plan has asked for it', async () => {
  const { create, hurry, read, act, upload } = await openStranger()
  const shownIn = async (id: string) => {
    await hurry(id)
    return (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args.shown
  }
  const { id: photo } = await upload('IMG_1.png', 'image/png')
  const { id: logo } = await upload('logo.png', 'image/png')
  const { id: unnamed } = await upload('IMG_2.png', 'image/png')
  const order = { request: 'A video for my Rowan tote with our logo', autoExecute: true }
  const both = await create({ ...order, attachmentIds: [logo, photo] })
  expect(await shownIn(both.id)).toMatchObject({
    photo: expect.stringContaining(photo),
    logo: expect.stringContaining(logo),
  })
  const { id } = await create({ ...order, attachmentIds: [] })
  expect(await shownIn(id)).not.toHaveProperty('logo')
  await act(id, 'messages', { text: 'Here it is', attachmentIds: [unnamed] })
  expect(await shownIn(id)).toMatchObject({
    photo: expect.stringContaining(photo),
    logo: expect.stringContaining(unnamed),
  })
})

test.each([
  ['Please make a short video about my honey candle', 'Honey candle'],
  ['Make an ad for my honey candle', 'Honey candle'],
  ['A video for Christmas', 'Soap and candles'],
  ['A video of our candle workshop', 'Soap and candles'],
  ['A video of someone lighting a candle', 'Soap and candles'],
  ['A video of my hands making soap', 'Soap and candles'],
])('after “%s” the only photo of the sign-up shows the %s', async (request, name) => {
  const { create, upload, post, get, token } = await openStranger()
  const { id: photo } = await upload('IMG_3021.png', 'image/png')
  const value = { photos: [photo], thing: 'soap and candles', finishedAt: '2026-03-01' }
  await post('/api/state/user/onboarding', { value }, token, 'PUT')
  await create({ request })
  const { products } = readAs(ProductsSchema, await (await get('/api/products', token)).json())
  expect(products).toMatchObject([{ name, imageUrl: expect.stringContaining(photo) }])
})

test('every photo of the sign-up becomes a product, named after its file if that has a name', async () => {
  const { upload, post, get, token } = await openStranger()
  const photos: string[] = []
  for (const name of ['soap-1.png', 'soap-2.png', 'IMG_2041-removebg-preview.png']) {
    photos.push((await upload(name, 'image/png')).id)
  }
  const value = { photos, finishedAt: '2026-03-01' }
  await post('/api/state/user/onboarding', { value }, token, 'PUT')
  const { products } = readAs(ProductsSchema, await (await get('/api/products', token)).json())
  expect(products.map(({ name }) => name)).toEqual(['Soap', 'Soap 2', 'My product'])
})

test('no film ends with the placeholder name of a product that was never named', async () => {
  const { create, hurry, read, act, upload, get, post, token } = await openStranger()
  const photos: string[] = []
  for (const name of ['IMG_1.png', 'IMG_2.png', 'IMG_3.png']) {
    photos.push((await upload(name, 'image/png')).id)
  }
  const value = { photos, finishedAt: '2026-03-01' }
  await post('/api/state/user/onboarding', { value }, token, 'PUT')
  const chatProduct = { product: 'my-product-2', productName: 'My product 2' }
  const line = 'Product: My product 2 (slug my-product-2)'
  const planned = async (id: string, name?: string) => {
    for (;;) {
      await hurry(id)
      const { messages, plans } = await read(id)
      const { id: messageId, question } = messages.at(-1) ?? {}
      if (!question) return plans[0]
      const isNamed = name && question.text.includes('called')
      await act(id, 'answer', { messageId, ...(isNamed ? { text: name } : { skip: true }) })
    }
  }
  for (const [request, name] of [
    ['Make a video', 'Made for you'],
    ['A video of my lavender soap', 'Lavender soap'],
  ]) {
    const { id } = await create({ request: `${request}\n\n${line}`, chatProduct })
    const plan = await planned(id)
    expect(plan?.brief?.includes('Name it under Settings')).toBe(name === 'Made for you')
    const args = plan?.planSteps.at(-1)?.args
    expect(args).toMatchObject({ product_slug: 'my-product-2', shown: { name } })
    const { scripts } = await post(
      '/api/creative/scripts',
      { product: 'my-product-2', count: 1 },
      token,
    )
    expect(scripts[0].callToAction).toBe(`${name}. Now in the shop.`)
    // An order that runs without questions also runs without a name.
    const unasked = await create({ request, chatProduct, autoExecute: true })
    await hurry(unasked.id)
    expect((await read(unasked.id)).plans[0]?.status).toBe('approved')
  }
  const { id } = await create({
    request: 'Make a video\n\nProduct: My product (slug my-product)',
    chatProduct: { product: 'my-product', productName: 'My product' },
  })
  const { planSteps, brief } = (await planned(id, 'Fig soap, €7')) ?? {}
  expect(planSteps?.at(-1)?.args).toMatchObject({ shown: { name: 'Fig soap', price: '€7' } })
  expect(brief).not.toContain('Settings')
  const late = await create({
    request: 'Make a video\n\nProduct: My product 3 (slug my-product-3)',
    chatProduct: { product: 'my-product-3', productName: 'My product 3' },
  })
  await planned(late.id)
  // A product that has a name keeps it.
  for (const name of ['Dinner Trio', 'Supper Trio']) {
    await act(late.id, 'messages', { text: `It is called ${name}` })
    await hurry(late.id)
  }
  const next = (await read(late.id)).plans.at(-1)
  expect(next?.planSteps.at(-1)?.args).toMatchObject({ shown: { name: 'Dinner Trio' } })
  const { products } = readAs(ProductsSchema, await (await get('/api/products', token)).json())
  expect(products.map(({ name }) => name)).toEqual(['Fig soap', 'Lavender soap', 'Dinner Trio'])
})

test('a plan keeps its idea, and says nothing outdated, when its product gets another name', async () => {
  const { create, hurry, read, act, refusal, post, token } = await openStranger()
  await post('/api/products', { name: 'Autumn soap' }, token)
  const { id } = await create({ request: 'A video about my winter soap' })
  await hurry(id)
  const { id: messageId, question } = (await read(id)).messages.at(-1) ?? {}
  const [idea] = question?.options ?? []
  await act(id, 'answer', { messageId, selectedOptionIds: [idea?.id] })
  await hurry(id)
  const told = 'I found no “winter soap” in your shop, so I take the'
  expect((await read(id)).plans[0]?.brief).toContain(`${told} Autumn soap.`)
  for (const [name, isOther] of [
    ['Winter soap', false],
    ['Beeswax candle', true],
    ['Wool scarf', true],
  ] as const) {
    await post('/api/products/autumn-soap', { name }, token, 'PATCH')
    expect(await refusal(id, 'plan/approve')).toBe('CONFLICT')
    const { plans } = await read(id)
    expect(plans).toMatchObject([{ title: idea?.label, willDo: `Makes 1 video of the ${name}.` }])
    expect(plans[0]?.brief?.includes(told)).toBe(isOther)
  }
})

test('a photo sent after an order changes neither the product’s name nor the idea', async () => {
  const { create, hurry, read, act, upload } = await openStranger()
  const { id } = await create({ request: 'A video of my lavender soap' })
  // Skips the question for a photo, and picks the first idea.
  for (const _ of ['photo', 'idea']) {
    await hurry(id)
    const { id: messageId, question } = (await read(id)).messages.at(-1) ?? {}
    const idea = question?.options[0]?.id
    await act(id, 'answer', {
      messageId,
      ...(idea ? { selectedOptionIds: [idea] } : { skip: true }),
    })
  }
  await hurry(id)
  const { id: photo } = await upload('IMG_3044.png', 'image/png')
  await act(id, 'messages', { text: 'I found a photo of it after all', attachmentIds: [photo] })
  await hurry(id)
  const [before, after] = (await read(id)).plans
  expect(after?.title).toBe(before?.title)
  expect(after?.planSteps.at(-1)?.args.shown).toMatchObject({
    name: 'Lavender soap',
    photo: expect.stringContaining(photo),
  })
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  const sample = { name: 'Lavender soap', choices: { selected: 'care' } }
  expect((await read(id)).ticket.variants).toMatchObject([sample])
})

test('a product with a name of its own keeps its kind, also after it is renamed', async () => {
  const { create, hurry, read, act, upload } = await openStranger()
  const photo = async () => [(await upload('IMG_1.png', 'image/png')).id]
  const soap = { request: 'A video of my soap Moss', attachmentIds: await photo() }
  const { id } = await create(soap)
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
  await hurry(id)
  await act(id, 'messages', { text: 'Call it Fjell' })
  await hurry(id)
  const order = { takes: [{ line: 'Two minutes for yourself.' }] }
  expect((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject({
    order,
    shown: { name: 'Fjell' },
  })
  const teapot = { request: 'A video of my teapot Brook', attachmentIds: await photo() }
  const { id: other } = await create({ ...teapot, autoExecute: true })
  await hurry(other)
  const sample = { name: 'Brook', choices: { selected: 'home' } }
  expect((await read(other)).ticket.variants).toMatchObject([sample])
})

test.each([
  [
    'It’s called the Moss teapot now',
    'Moss teapot',
    /^It is called “Moss teapot” .*cost nothing\.$/,
  ],
  [
    'The name is wrong, it is called Tour Saddle',
    'Tour Saddle',
    /^It is called “Tour Saddle” .*cost nothing\.$/,
  ],
  [
    'Call it Fjell and post it on Instagram',
    'Fjell',
    /^It is called “Fjell” .*\. I cannot do that in a chat/,
  ],
  ['Now a picture of my new vase. It’s called Fjell', 'Moss', /photo of “Fjell”/],
])('after a finished picture and “%s”, the product is called %s', async (text, name, told) => {
  const { create, hurry, read, act, refusal, upload, get, token } = await openStranger()
  const attachmentIds = [(await upload('IMG_1.png', 'image/png')).id]
  const request = 'A picture of my teapot Moss'
  const { id } = await create({ request, attachmentIds, autoExecute: true })
  const named = async () =>
    readAs(ProductsSchema, await (await get('/api/products', token)).json()).products.at(-1)?.name
  await hurry(id)
  // A message that is refused renames nothing.
  expect(await refusal(id, 'messages', { text })).toBe('CONFLICT')
  expect(await named()).toBe('Moss')
  for (const more of [{ category: 'home' }, {}]) {
    await act(id, 'variants/approve', { variantIds: waiting(await read(id)), ...more })
    await hurry(id)
  }
  await act(id, 'messages', { text })
  await hurry(id)
  const last = (await read(id)).messages.at(-1)
  expect(last?.text ?? last?.question?.text).toMatch(told)
  expect(await named()).toBe(name)
})

test.each([
  ['is made of the photo that was approved', 'images', ''],
  ['asks about a photo that came with a note', 'product_samples', 'Use this photo instead'],
])('a change of a finished picture %s', async (_, step, message) => {
  const { create, hurry, read, act, upload } = await openStranger()
  const { id: first } = await upload('IMG_1.png', 'image/png')
  const { id: second } = await upload('IMG_2.png', 'image/png')
  const request = 'A picture of my lavender soap'
  const { id } = await create({ request, attachmentIds: [first], autoExecute: true })
  const judge = async (verdict: string, more: object = {}) => {
    await act(id, `variants/${verdict}`, { variantIds: waiting(await read(id)), ...more })
    await hurry(id)
  }
  await hurry(id)
  await judge('approve', { category: 'care' })
  if (message) await judge('decline', { message, attachmentIds: [second] })
  await judge('approve')
  await act(id, 'messages', { text: 'Brighter' })
  await hurry(id)
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  const [next] = (await read(id)).ticket.variants
  expect(next).toMatchObject({ step, url: expect.stringContaining(message && second) })
})

test.each([
  ['Two videos of my mug, $12', 2, { name: 'Morning mug', price: '$18', lines: ['Tea is ready'] }],
  ['A picture of my mug, $12', 1, { name: 'Morning mug', lines: ['Tea is ready', '$18'] }],
])(
  'details about a photo apply to everything that is made from it: %s',
  async (request, count, words) => {
    const { create, hurry, read, act, refusal, upload } = await openStranger()
    const attachmentIds = [(await upload('IMG_1.png', 'image/png')).id]
    const { id } = await create({ request, attachmentIds, autoExecute: true })
    await hurry(id)
    const variantIds = waiting(await read(id))
    const again = { variantIds, message: 'Another one' }
    expect(await refusal(id, 'variants/decline', again)).toBe('CONFLICT not_available')
    const notes = [
      'It is called Morning mug',
      'Add the price $18',
      'It should only say “Tea is ready”',
    ]
    for (const message of notes) {
      await act(id, 'variants/decline', { variantIds, message })
      await hurry(id)
    }
    expect((await read(id)).ticket.variants).toMatchObject([{ name: 'Morning mug', version: 4 }])
    await act(id, 'variants/approve', { variantIds, category: 'home' })
    await hurry(id)
    const [, ...made] = (await read(id)).ticket.variants
    const drawn = made.map(({ url }) => drawnFrom(nameInAddress(url ?? ''))?.words)
    expect(drawn).toMatchObject(Array.from({ length: count }, () => words))
    for (let left = waiting(await read(id)); left.length > 0; left = waiting(await read(id))) {
      await act(id, 'variants/approve', { variantIds: left })
      await hurry(id)
    }
    await act(id, 'messages', { text: 'One more' })
    await hurry(id)
    const { args } = (await read(id)).plans.at(-1)?.planSteps.at(-1) ?? {}
    expect(args).toMatchObject({ shown: { name: 'Morning mug', price: '$18' } })
  },
)

test.each([
  ['It costs $45', []],
  ['Put the price on it, $45', ['$45']],
])('a picture that was planned without words, and then “%s”, says %j', async (message, lines) => {
  const { create, hurry, read, act, upload } = await openStranger()
  const attachmentIds = [(await upload('IMG_1.png', 'image/png')).id]
  const { id } = await create({
    request: 'A picture of my scarf',
    attachmentIds,
    autoExecute: true,
  })
  await hurry(id)
  const variantIds = waiting(await read(id))
  await act(id, 'variants/decline', { variantIds, message })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds, category: 'home' })
  await hurry(id)
  const { url } = (await read(id)).ticket.variants.at(-1) ?? {}
  expect(drawnFrom(nameInAddress(url ?? ''))?.words.lines).toEqual(lines)
})

test('a plan says that it cannot add a hand before anything is paid', async () => {
  const { create, hurry, upload, read, creditsLeft } = await openStranger()
  const { id: photo } = await upload('wallet.png', 'image/png')
  const planned = async (more: object) => {
    const request = 'Two pictures of my wallet in a hand'
    const { id } = await create({ request, autoExecute: true, ...more })
    await hurry(id)
    const { plans, ticket } = await read(id)
    return { id, told: plans[0]?.brief, status: ticket.execution.status }
  }
  const shown = await planned({ attachmentIds: [photo] })
  expect(shown).toMatchObject({
    told: expect.stringMatching(/^I cannot add the hand. You will see what is in your photo\. /),
    status: 'idle',
  })
  // The shop lists the wallet now, so later requests need no photo of it.
  const alone = await planned({})
  expect(alone.told).toMatch(/^I cannot add the hand, so you will see the product alone/)
  expect(await creditsLeft()).toBe(2000)
})

test('a product that was shown on a photo and deleted since does not come back with the next plan', async () => {
  const { create, act, hurry, upload, post, token, service } = await openShopOf()
  const isThere = () => service.store.all('products').some(({ name }) => name === 'Blue mug')
  const { id: photo } = await upload('blue-mug.png', 'image/png')
  const request = 'A picture of my blue mug that says “Hello”'
  const { id } = await create({ request, attachmentIds: [photo] })
  await hurry(id)
  expect(isThere()).toBe(true)
  await post('/api/products/blue-mug', undefined, token, 'DELETE')
  for (const text of ['Thanks!', 'Make it square']) {
    await act(id, 'messages', { text })
    await hurry(id)
    expect(isThere()).toBe(false)
  }
})

test('a photo attached to a request is used instead of the shop’s own', async () => {
  const { create, hurry, upload, read } = await openShopOf()
  const { id: photo } = await upload('teapot-in-my-hand.png', 'image/png')
  const request = 'A picture of the Stone teapot, in a hand'
  const { id } = await create({ request, attachmentIds: [photo], autoExecute: true })
  await hurry(id)
  const [args] = (await read(id)).plans.flatMap(({ planSteps }) =>
    planSteps.flatMap(({ cost, args }) => (cost === 'paid' ? [args] : [])),
  )
  expect(args).toMatchObject({
    product_slug: 'stone-teapot',
    shown: { photo: `uploads/${photo}.png` },
  })
})

test('a change from the Library keeps the product and the words that it does not mention', async () => {
  const { create, hurry, upload, read, act, library } = await openStranger()
  const { id: photo } = await upload('tote.png', 'image/png')
  const request = 'A picture of my Rowan tote that says “Room for all”'
  const { id } = await create({ request, attachmentIds: [photo], autoExecute: true })
  for (let step = 0; step < 2; step += 1) {
    await hurry(id)
    const variantIds = waiting(await read(id))
    await act(id, 'variants/approve', { variantIds, category: 'wear' })
  }
  await hurry(id)
  const [item] = (await library()).items
  expect(item).toMatchObject({ name: 'Room for all', product: 'rowan-tote' })
  const edit = { request: 'Make it square', referenceAssetId: item?.id, autoExecute: true }
  const changed = await create(edit)
  await hurry(changed.id)
  const [plan] = (await read(changed.id)).plans
  expect(plan?.planSteps.at(-1)?.args).toMatchObject({
    shown: { name: 'Rowan tote', photo: `uploads/${photo}.png` },
    order: { takes: [{ wishes: { lines: ['Room for all'], shape: '1:1' } }] },
  })
})

test('an imported picture can be changed, an imported film neither changed nor followed', async () => {
  const { hurry, upload, read, post, get, token, creditsLeft } = await openStranger()
  await post('/api/products', { name: 'Blue mug' }, token)
  const change = async (name: string, type: string, more: object = {}) => {
    const { id: sent } = await upload(name, type)
    const filed = { name: 'IMG 2041', product: 'blue-mug', creative: true }
    const { id: referenceAssetId } = await post(`/api/uploads/${sent}/library`, filed, token)
    const asked = { request: 'Brighter', referenceAssetId, autoExecute: true, ...more }
    return { sent, ...(await post('/api/tickets', asked, token)) }
  }
  const film = await change('VID_0031.mp4', 'video/mp4')
  expect(film.error.message).toMatch(/^I can only change videos that were made here/)
  const recreate = { product: 'red-mug', productName: 'Red mug', count: 1 }
  const followed = await change('VID_0031.mp4', 'video/mp4', { recreate })
  expect(followed.error.message).toMatch(/^I can only follow videos that I made/)
  const { id: table } = await upload('linen-table.png', 'image/png')
  const model = { request: 'Another background', attachmentIds: [table] }
  expect((await change('mug.png', 'image/png', model)).error.message).toMatch(/not go by one/)
  expect(await creditsLeft()).toBe(2000)

  const { id, sent } = await change('mug.png', 'image/png')
  await hurry(id)
  expect((await read(id)).plans[0]?.planSteps.at(-1)?.args).toMatchObject({
    shown: { name: 'Blue mug', photo: `uploads/${sent}.png` },
    order: { shape: '1:1' },
  })
  const used = { request: 'Use the attached pictures.', attachmentIds: [table] }
  await hurry((await change('mug.png', 'image/png', used)).id)
  const { products } = readAs(ProductsSchema, await (await get('/api/products', token)).json())
  expect(products.map(({ name }) => name)).toEqual(['Blue mug'])
})

test('a plan says that it cannot use the operator’s own films, and waits for approval', async () => {
  const { create, hurry, upload, read, post, token, creditsLeft } = await openStranger()
  await post('/api/products', { name: 'Blue mug' }, token)
  const { id: film } = await upload('VID_0031.mp4', 'video/mp4')
  const plan = async (request: string, more: object = {}) => {
    const { id } = await create({ request, attachmentIds: [film], autoExecute: true, ...more })
    await hurry(id)
    return (await read(id)).plans[0]
  }
  const told = 'I cannot cut films together'
  const own = await plan('A video of the Blue mug from this clip')
  expect(own?.brief).toContain(told)
  expect(own?.planSteps.filter(({ cost }) => cost === 'paid')).toHaveLength(1)
  expect(await creditsLeft()).toBe(2000)
  const followed = { attachmentRoles: { [film]: 'reference' } }
  expect((await plan('A video of the Blue mug like this', followed))?.brief).not.toContain(told)
})

test('an addition to a plan keeps what was asked for before', async () => {
  const { create, hurry, read, act } = await openShopOf()
  const { id } = await create({ request: 'A square video of the Dusk lamp that says “Stay up”' })
  await hurry(id)
  await act(id, 'messages', { text: 'Make it 6 seconds, without music' })
  await hurry(id)
  const { planSteps = [] } = (await read(id)).plans.at(-1) ?? {}
  expect(planSteps.at(-1)?.args).toMatchObject({
    duration_sec: 6,
    order: { shape: '1:1', takes: [{ wishes: { lines: ['Stay up'], music: null } }] },
  })
})

test.each([['Let a horse jump over it'], ['Another one, in a hand'], ['Make it upright']])(
  'a note that cannot be followed changes nothing: %s',
  async (message) => {
    const { put, read, refusal } = await openShopOf()
    const id = await put('results', { request: 'A video of the Dusk lamp' })
    const before = await read(id)
    const note = { variantIds: waiting(before), message }
    expect(await refusal(id, 'variants/decline', note)).toMatch(/^CONFLICT/)
    expect((await read(id)).ticket.variants).toEqual(before.ticket.variants)
  },
)

test.each([
  ['Take the price off', ['Stay up']],
  ['It should say “Lights on” without the price', ['Lights on']],
])('“%s” leaves %j on a picture that waits for its review', async (message, lines) => {
  const { put, read, act, hurry } = await openShopOf()
  const request = 'A picture of the Dusk lamp for $49 that says “Stay up”'
  const id = await put('results', { request })
  await act(id, 'variants/decline', { variantIds: waiting(await read(id)), message })
  await hurry(id)
  const args = (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args
  expect(args).toMatchObject({ changed: [{ order: { takes: [{ wishes: { lines } }] } }] })
})

test('a plan made from a photo also names what it leaves out, and a change does not ask for a product', async () => {
  const { create, hurry, upload, read, act } = await openStranger()
  const { id: photo } = await upload('canoe.png', 'image/png')
  const request = 'A video of this, people can rent it by the hour every day'
  const { id } = await create({ request, attachmentIds: [photo] })
  await hurry(id)
  const [question] = (await read(id)).messages.slice(-1)
  await act(id, 'answer', { messageId: question?.id, skip: true })
  await hurry(id)
  expect((await read(id)).plans[0]?.brief).toContain('rent it by the hour')
  await act(id, 'messages', { text: 'It must say “Rent me”' })
  await hurry(id)
  expect((await read(id)).plans).toHaveLength(2)
})

test('what a plan leaves out is said once, until it is asked for again', async () => {
  const { create, hurry, upload, read, act } = await openStranger()
  const { id: photo } = await upload('IMG_2041.png', 'image/png')
  const request = 'A video of my scarf with falling snow'
  const { id } = await create({ request, attachmentIds: [photo], autoExecute: true })
  await hurry(id)
  const said = [(await read(id)).plans.at(-1)?.brief]
  for (const text of ['Slower', 'Slower still, with falling snow']) {
    await act(id, 'messages', { text })
    await hurry(id)
    said.push((await read(id)).plans.at(-1)?.brief)
  }
  expect(said.map((brief) => brief?.match(/falling snow”/g)?.length ?? 0)).toEqual([1, 0, 1])
  expect((await read(id)).ticket.execution.status).toBe('idle')
})

test.each([
  ['Do you do pictures too? I need one for my page', undefined, 'image'],
  ['Hello, what can you do for me?', 'A picture then', 'image'],
  ['My jam is £5 or 3 for £12. Can you make me a video?', undefined, 'video'],
])('with a photo attached, “%s” and then “%s” order a %s of it', async (request, next, media) => {
  const { create, hurry, upload, read, act } = await openStranger()
  const { id: photo } = await upload('IMG_2041.png', 'image/png')
  const { id } = await create({ request, attachmentIds: [photo] })
  await hurry(id)
  if (next) await act(id, 'messages', { text: next })
  await hurry(id)
  const asked = (await read(id)).messages.at(-1)
  await act(id, 'answer', { messageId: asked?.id, skip: true })
  await hurry(id)
  const args = (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args
  expect(args).toMatchObject({ media, shown: { photo: expect.stringContaining(photo) } })
})

test('an example ad is rewritten for the new shop’s own product', async () => {
  const { create, hurry, read, act, post, token } = await openStranger()
  for (const name of ['Rowan tote', 'Card case']) await post('/api/products', { name }, token)

  const request =
    'A short video for our wool felt hat on a warm orange ground. Ask “Bad hair day?”, answer “Hat day.” and end on the price.\n\nMake it like the example ad “Hat day”.'
  const { id } = await create({ request, labels: ['template:felt-hat-hat-day'] })
  await hurry(id)
  const question = (await read(id)).messages.at(-1)
  expect(question?.question?.text).toBe('Which product is this for?')
  await act(id, 'answer', { messageId: question?.id, selectedOptionIds: ['rowan-tote'] })
  await hurry(id)
  const [plan] = (await read(id)).plans
  expect(plan?.brief).toBe('Bad day? Rowan tote day. That is better. Rowan tote.')
})

test('a finished chat asks for a photo of an unlisted product, and then continues with that product', async () => {
  const { put, hurry, read, act } = await openShopOf()
  const id = await put('done', { request: 'A video of the Speckle mug' })
  for (const text of ['Now one for my red scarf that says “Hi”', 'One more that says “Warm”']) {
    await act(id, 'messages', { text })
    await hurry(id)
    const asked = (await read(id)).messages.at(-1)
    expect(asked?.question?.text).toBe('Do you have a photo of the red scarf?')
    await act(id, 'answer', { messageId: asked?.id, skip: true })
    await hurry(id)
    const args = (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args
    expect(args).toMatchObject({ product_slug: null, shown: { name: 'Red scarf' } })
    await act(id, 'plan/approve')
    await act(id, 'execute')
    for (let step = 0; step < 2; step += 1) {
      await hurry(id)
      await act(id, 'variants/approve', { variantIds: waiting(await read(id)), category: 'wear' })
    }
    await hurry(id)
  }
})

test.each([
  ['I would like another one like this for my bird feeder', 'the bird feeder'],
  ['Can you make the same for my oven mitt?', 'the oven mitt'],
  ['Now a video of my new bird feeder. It’s called Moss', '“Moss”'],
  ['Another one for my website header', undefined],
])('after a finished video, “%s” asks for a photo of %s', async (text, thing) => {
  const { put, hurry, read, act, post, token } = await openShopOf()
  const id = await put('done', { request: 'A video of the Speckle mug' })
  const reading = await post(`/api/tickets/${id}/round/read`, { text, delivered: true }, token)
  expect(reading).toEqual({ kind: 'new_round' })
  await act(id, 'messages', { text })
  await hurry(id)
  const asked = (await read(id)).messages.at(-1)?.question?.text
  expect(asked).toBe(thing && `Do you have a photo of ${thing}?`)
})

test.each([
  ['vase', { name: 'Vase' }],
  ['mug', { name: 'Speckle mug' }],
  ['blue & white mug too', { name: 'Blue & white mug' }],
  ['vase & keep it short', { name: 'Vase' }],
])('after a video of the Speckle mug, a photo of “my %s” shows the %j', async (thing, shown) => {
  const { put, hurry, read, act, upload } = await openShopOf()
  const id = await put('done', { request: 'A video of the Speckle mug' })
  const { id: photo } = await upload('IMG_1.png', 'image/png')
  const text = `Now a video of my ${thing} that says “Hi”`
  await act(id, 'messages', { text, attachmentIds: [photo] })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject({ shown })
})

test.each([
  ['Can you do the same for our Ethiopia? $19 a bag. It says “Hi”', 'Ethiopia', '$19'],
  ['And one for the Decaf that says “Hi”, $17', 'Decaf', '$17'],
  ['The same for the weekend that says “Hi”', 'Speckle mug', '$22'],
])(
  'after a video of the Speckle mug, “%s” with a photo is of the %s',
  async (text, name, price) => {
    const { put, hurry, read, act, upload } = await openShopOf()
    const id = await put('done', { request: 'A video of the Speckle mug' })
    const { id: photo } = await upload('IMG_1.png', 'image/png')
    await act(id, 'messages', { text, attachmentIds: [photo] })
    await hurry(id)
    const args = (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args
    expect(args).toMatchObject({ shown: { name, price } })
  },
)

test('a photo of a chosen product does not create another product', async () => {
  const { create, hurry, upload, read, act, get, post, token } = await openStranger()
  await post('/api/products', { name: 'Speckle mug' }, token)
  const { id: photo } = await upload('kitchen.png', 'image/png')
  const chatProduct = { product: 'speckle-mug', productName: 'Speckle mug' }
  const request = 'A video of my mug that says “Hello”'
  const { id } = await create({ request, attachmentIds: [photo], chatProduct })
  await hurry(id)
  await act(id, 'messages', { text: 'Warmer light' })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject({
    product_slug: 'speckle-mug',
    shown: { photo: `uploads/${photo}.png` },
  })
  const { products } = readAs(ProductsSchema, await (await get('/api/products', token)).json())
  expect(products.map(({ name }) => name)).toEqual(['Speckle mug'])
})

test('a result can be named by its product, also when its request has named that already', async () => {
  const { create, hurry, read, act, post, token } = await openStranger()
  await post('/api/products', { name: 'Speckle mug' }, token)
  const request = 'A picture of the Speckle mug that says “Hi”'
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await hurry(id)
  await act(id, 'messages', { text: 'Make the mug brighter' })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.change?.changes).toBe('Make the mug brighter')
})

test.each([
  ['Can I have a picture of it too?', '', '£45'],
  ['Two more like this', '', '£45'],
  ['A picture of it too, for £40', '', '£40'],
  ['A picture of it too, without the price', '', ''],
  ['Can I have a picture of it too?', 'I’m afraid the price is wrong, it should be £48', '£48'],
  ['Can I have a picture of it too?', 'The blanket looks a bit dark', '£45'],
])(
  'after a video for £45, “%s” (and “%s” before) shows the price “%s”',
  async (text, note, price) => {
    const { create, hurry, read, act, upload } = await openStranger()
    const { id: photo } = await upload('IMG_1.png', 'image/png')
    const request = 'A video for my Merino blanket, £45'
    const { id } = await create({ request, attachmentIds: [photo], autoExecute: true })
    await hurry(id)
    const judge = async (verdict: string, said: object) => {
      await act(id, `variants/${verdict}`, { variantIds: waiting(await read(id)), ...said })
      await hurry(id)
    }
    await judge('approve', { category: 'home' })
    if (note) await judge('decline', { message: note })
    while (waiting(await read(id)).length > 0) await judge('approve', {})
    await act(id, 'messages', { text })
    await hurry(id)
    const { messages } = await read(id)
    if (messages.at(-1)?.question) {
      await act(id, 'answer', { messageId: messages.at(-1)?.id, skip: true })
      await hurry(id)
    }
    const { plans } = await read(id)
    expect(plans).toHaveLength(2)
    expect(plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject({ shown: { price } })
  },
)

test('the planner asks for the name of a photographed product, and the video ends with it', async () => {
  const { create, hurry, upload, read, act } = await openStranger()
  const { id: photo } = await upload('IMG_2041.png', 'image/png')
  const ask = async (request: string, answer?: string) => {
    const { id } = await create({ request, attachmentIds: [photo] })
    const asked: string[] = []
    for (;;) {
      await hurry(id)
      const { messages, plans } = await read(id)
      const { id: messageId, question } = messages.at(-1) ?? {}
      if (!question) return { asked, shown: plans.at(-1)?.planSteps.at(-1)?.args.shown }
      asked.push(question.text)
      const isNamed = answer && asked.length === 1
      await act(id, 'answer', { messageId, ...(isNamed ? { text: answer } : { skip: true }) })
    }
  }
  const NAME = 'What is it called? The video ends with its name.'
  const IDEA = 'Which idea fits this video?'
  expect(await ask('A video for this please', 'It’s called Luna, 12 euros')).toMatchObject({
    asked: [NAME, IDEA],
    shown: { name: 'Luna', price: '€12' },
  })
  expect(await ask('A video for this please')).toMatchObject({
    asked: [NAME, IDEA],
    shown: { name: 'Made for you' },
  })
  expect(await ask('A video of my oat soap')).toMatchObject({
    asked: [IDEA],
    shown: { name: 'Oat soap' },
  })
  expect(await ask('A video for this please', 'Cancel')).toEqual({ asked: [NAME] })
  // An order instead of an answer keeps the photo, and the question is asked again.
  expect(await ask('A video for this please', 'Make it square')).toMatchObject({
    asked: [NAME, NAME],
    shown: { photo: expect.any(String) },
  })
  expect((await ask('A picture of this please')).asked).not.toContain(NAME)
})

test.each([
  ['It’s called Luna', { shown: { name: 'Luna', price: '€9' } }],
  ['Brighter please', { order: { takes: [{ wishes: { tone: 'light' } }] } }],
  ['Without the price', { shown: { name: 'Oat soap', price: '' } }],
  ['Slower mornings', { order: { takes: [{ line: 'Slower mornings.' }] } }],
])('when an idea is asked for, “%s” means the same as anywhere else', async (text, made) => {
  const { create, hurry, upload, read, act } = await openStranger()
  const attachmentIds = [(await upload('IMG_2041.png', 'image/png')).id]
  const { id } = await create({ request: 'A video of my oat soap, 9 euros', attachmentIds })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, text })
  await hurry(id)
  const { id: messageId, question } = (await read(id)).messages.at(-1) ?? {}
  if (question) await act(id, 'answer', { messageId, skip: true })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject(made)
})

test('a photo with a name and a price makes one product, also once the shop lists it', async () => {
  const { create, hurry, upload, read, act } = await openStranger()
  const attachmentIds = [(await upload('IMG_2041.png', 'image/png')).id]
  for (const _ of ['new', 'listed']) {
    const { id } = await create({ request: 'A video of this mug, called Dawn, €18', attachmentIds })
    await hurry(id)
    await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
    await hurry(id)
    const paid = (await read(id)).plans.at(-1)?.planSteps.filter(({ cost }) => cost === 'paid')
    expect(paid).toMatchObject([{ args: { count: 1, shown: { name: 'Dawn', price: '€18' } } }])
  }
})

test('a name given only in an answer is kept in everything that is made later', async () => {
  const { create, hurry, upload, read, act } = await openStranger()
  const attachmentIds = [(await upload('IMG_2041.png', 'image/png')).id]
  const { id } = await create({ request: 'A video for this please', attachmentIds })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, text: 'Luna, €12' })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
  await hurry(id)
  await act(id, 'plan/approve')
  await act(id, 'execute')
  for (const _ of ['sample', 'key frames', 'video']) {
    await hurry(id)
    await act(id, 'variants/approve', { variantIds: waiting(await read(id)), category: 'wear' })
  }
  await hurry(id)
  await act(id, 'messages', { text: 'Also in landscape for my website' })
  await hurry(id)
  const [first, next] = (await read(id)).plans.map(({ planSteps }) => planSteps.at(-1)?.args)
  expect(next).toMatchObject({ shown: { name: 'Luna', price: '€12' }, order: { shape: '16:9' } })
  expect(next?.idea).toBe(first?.idea)
})

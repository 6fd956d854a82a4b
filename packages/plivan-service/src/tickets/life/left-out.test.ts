import { expect, test } from 'vitest'
import { z } from 'zod'
import { openShopOf } from '../../testing/open-shop.ts'

test.each([
  ['A video for my winter yoga course', false, 'Autumn yoga course', /“winter yoga course”/],
  ['A video for my lovely yoga course', false, 'Autumn yoga course', undefined],
  ['One video of my scarf and one of the yoga course', false, 'Autumn yoga course', /“scarf”/],
  ['A picture of the yoga course, 10 seconds', false, 'Autumn yoga course', /no length/],
  ['A picture of the yoga course with the price', false, 'Autumn yoga course', /know the price/],
  ['A yoga course video like www.a.example/b-or-c', false, 'Autumn yoga course', /b-or-c/],
  ['A video, square for the yoga course and wide', false, 'Autumn yoga course', /for the yoga/],
  [
    'We are five minutes from the station. A video of the yoga course',
    false,
    'Autumn yoga course',
    undefined,
  ],
  [
    'A video for my course “Strong backs”, starts 14 September',
    true,
    'Strong backs',
    /14 September/,
  ],
  ['A video for my new lavender soap 9€', true, 'Lavender soap', undefined],
  ['Gift card 50€ video', true, 'Gift card', undefined],
  ['Our new tiramisu, a short reel', true, 'Tiramisu', undefined],
  ['A picture with a teddy bear', true, 'Made for you', /“teddy bear”/],
  ['A video for my new candle called winter spice', true, 'Winter spice', undefined],
  ['A video for this? It’s our House blend, $16 a bag', true, 'House blend', undefined],
  ['A video for this. It’s our best seller', true, 'Made for you', undefined],
  ['Hiya, a video for my backpack. Strong leather, sewn by hand', true, 'Backpack', undefined],
  ['My gran knits them, they’re all wool. A video for my scarf', true, 'Scarf', undefined],
  ['A video for my scarf. Rose petals around it', true, 'Scarf', /“Rose petals”/],
  ['A video for my scarf please. Kind regards, Anna Keller', true, 'Scarf', undefined],
  ['A video for my scarf. Order by Friday', true, 'Scarf', undefined],
  ['A video of my tea. It’s called Green Hill', true, 'Green Hill', undefined],
  ['A video for our shop called Fern. It’s called Oat soap', true, 'Oat soap', undefined],
  [
    'A picture of my autumn yoga course in its new colour, sage green',
    true,
    'Autumn yoga course',
    /^You will see the colour that is in your photo\. (?!I cannot)/,
  ],
  [
    'A picture of my autumn yoga course for $18, only Saturday and Sunday',
    false,
    'Autumn yoga course',
    undefined,
  ],
  ['Only today: $18. A picture of my autumn yoga course', false, 'Autumn yoga course', undefined],
  [
    'We are open on Saturdays only. A video of the yoga course',
    false,
    'Autumn yoga course',
    undefined,
  ],
  [
    'A video for my new tea towel with red stripes',
    true,
    'Tea towel',
    /^You will see the colour that is in your photo\. (?!I cannot)/,
  ],
])('“%s” (with a photo: %s) is about the %s', async (request, hasPhoto, name, told) => {
  const { create, hurry, read, upload, post, token } = await openShopOf()
  await post('/api/products', { name: 'Autumn yoga course' }, token)
  const attachmentIds = hasPhoto ? [(await upload('IMG_2041.png', 'image/png')).id] : []
  const { id } = await create({ request, attachmentIds, autoExecute: true })
  await hurry(id)
  const { plans, ticket } = await read(id)
  expect(plans[0]?.planSteps.at(-1)?.args).toMatchObject({ shown: { name } })
  expect(ticket.execution.status === 'idle').toBe(told !== undefined)
  expect(plans[0]?.brief).toMatch(told ?? '')
})

test('a plan asks for quotation marks around the words that a picture may be meant to show', async () => {
  const { create, hurry, read } = await openShopOf()
  const request = 'We do tattoos now, can I get a picture for that?'
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.brief).toContain('quotation marks around the words')
})

test.each([
  ['A video of the Dusk lamp', [], true],
  ['A video of the Dusk lamp, with our logo at the end', ['logo'], false],
])('“%s”: a second photo is shown as %j, and left out: %s', async (words, places, isLeftOut) => {
  const { create, hurry, read, upload } = await openShopOf()
  const { id: lamp } = await upload('lamp.png', 'image/png')
  const { id: other } = await upload('other.png', 'image/png')
  const { id } = await create({
    request: `${words}. ${'Quiet. '.repeat(20)}`,
    attachmentIds: [lamp, other],
    attachmentRoles: { [lamp]: 'product' },
  })
  await hurry(id)
  const [plan] = (await read(id)).plans
  const { photo, ...shown } = z
    .record(z.string(), z.string())
    .parse(plan?.planSteps.at(-1)?.args.shown)
  expect(photo).toContain(lamp)
  expect(Object.keys(shown).filter((place) => shown[place]?.includes(other))).toEqual(places)
  expect(plan?.brief?.includes('I can show one of your photos')).toBe(isLeftOut)
})

test('a plan leaves a link out, but not a picture that was dragged out of the Library', async () => {
  const { create, hurry, read, upload, post, token } = await openShopOf()
  const { id: photo, url: own } = await upload('lamp.png', 'image/png')
  const told: boolean[] = []
  for (const url of ['https://shop.example/lamp', own]) {
    const { id: link } = await post('/api/uploads/url', { url }, token)
    const request = 'A video of the Dusk lamp that says “Hi”'
    const { id } = await create({ request, attachmentIds: [link], autoExecute: true })
    await hurry(id)
    const { plans } = await read(id)
    told.push(plans[0]?.brief?.includes('I cannot go by links') ?? false)
    const isShown = JSON.stringify(plans[0]?.planSteps).includes(photo)
    expect(isShown).toBe(url === own)
  }
  expect(told).toEqual([true, false])
})

test.each([
  ['song.mp3', 'audio/mpeg'],
  ['brief.txt', 'text/plain'],
])('%s shows no product, and a plan says that it is left out', async (name, type) => {
  const { create, hurry, read, act, upload } = await openShopOf()
  const { id: file } = await upload(name, type)
  const { id } = await create({
    request: 'A video that says “Hi”, with this',
    attachmentIds: [file],
  })
  await hurry(id)
  const asked = (await read(id)).messages.at(-1)
  expect(asked?.question?.text).toBe('Which product is this for?')
  await act(id, 'answer', { messageId: asked?.id, text: 'The Dusk lamp' })
  await hurry(id)
  expect((await read(id)).plans[0]?.brief).toContain(`I cannot use “${name}”`)
})

test.each([
  ['Write “Until Sunday” on it too', '“Until Sunday” “20% off”'],
  ['Write “20% off until Sunday” on it', '“20% off until Sunday”.'],
])('after “%s”, words that the plan had left out appear only once: %s', async (text, said) => {
  const { create, hurry, read, act } = await openShopOf()
  const request = 'A picture of the Dusk lamp, 20% off until Sunday, by the sea'
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.brief).toMatch(/^I cannot follow “sea”/)
  await act(id, 'messages', { text })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.brief).toMatch(new RegExp(`^It says ${said}`))
})

test('a price known only from the chat disappears when the operator wants none', async () => {
  const { create, hurry, read, act, upload } = await openShopOf()
  const attachmentIds = [(await upload('IMG_2041.png', 'image/png')).id]
  // The plan waits because of the language.
  const request = 'A video of this, $18, in Spanish'
  const { id } = await create({ request, attachmentIds, autoExecute: true })
  await hurry(id)
  const planNow = async () => (await read(id)).plans.at(-1)
  expect((await planNow())?.planSteps.at(-1)?.args).toMatchObject({ shown: { price: '$18' } })
  await act(id, 'messages', { text: 'One more video, but without the price' })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
  await hurry(id)
  expect((await planNow())?.planSteps.at(-1)?.args).toMatchObject({
    shown: { price: '$18' },
    order: {
      takes: [
        { script: expect.stringContaining('$18') },
        { script: expect.not.stringContaining('$18'), wishes: { price: '' } },
      ],
    },
  })
  await act(id, 'messages', { text: 'No price please' })
  await hurry(id)
  expect((await planNow())?.planSteps.at(-1)?.args).toMatchObject({ shown: { price: '' } })
  expect((await planNow())?.brief).not.toContain('price')
})

test('a price that a plan did not understand is followed once it is put in other words', async () => {
  const { create, hurry, read, act } = await openShopOf()
  const request = 'A picture of the Dusk lamp worth 99 dollars'
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.brief).toMatch(/^I cannot follow “worth 99 dollars”/)
  await act(id, 'messages', { text: 'The lamp costs 99 dollars' })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.brief).not.toContain('cannot follow')
})

test.each([
  ['Two videos of the mug, one for Valentine’s Day and one for every day', 'Valentine’s Day'],
  ['A video of the mug for Christmas and one of the vase for Easter', 'Easter'],
  ['Two Valentine’s videos of the mug. For Valentine’s Day, one square and one wide', undefined],
])('a plan for one occasion names the other one that it leaves out: %s', async (request, day) => {
  const { create, hurry, read } = await openShopOf()
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  const [plan] = (await read(id)).plans
  expect(plan?.brief?.match(/(?<=^I cannot follow “)[^”]+/)?.[0]).toBe(day)
})

test.each(['New candle winter spice. A video', 'A video of my scarf'])(
  'after “%s” with a photo, “its called winter spice” names what is on it',
  async (request) => {
    const { create, hurry, read, upload, act } = await openShopOf()
    const attachmentIds = [(await upload('IMG_2041.png', 'image/png')).id]
    const { id } = await create({ request, attachmentIds })
    await hurry(id)
    const [asked] = (await read(id)).messages.filter(({ question }) => question)
    await act(id, 'answer', { messageId: asked?.id, skip: true })
    await hurry(id)
    await act(id, 'messages', { text: 'its called winter spice, darker please' })
    await hurry(id)
    const plan = (await read(id)).plans.at(-1)
    expect(plan?.planSteps.at(-1)?.args.shown).toMatchObject({ name: 'Winter spice' })
    expect(plan?.brief).not.toContain('cannot follow')
  },
)

test('a message about a product without a name is not taken for the name', async () => {
  const { create, hurry, read, upload, act } = await openShopOf()
  const attachmentIds = [(await upload('IMG_2041.png', 'image/png')).id]
  const { id } = await create({ request: 'A video for this dog collar', attachmentIds })
  await hurry(id)
  const [asked] = (await read(id)).messages.filter(({ question }) => question)
  await act(id, 'answer', { messageId: asked?.id, skip: true })
  await hurry(id)
  await act(id, 'messages', { text: 'Make it shorter, with confetti' })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.brief).toMatch(/^I cannot follow “confetti”/)
})

test.each([
  [
    'A wide video, 30 seconds',
    'hearth-candle',
    { shape: '16:9', seconds: 30 },
    /^I chose the Hearth/,
  ],
  ['Easter picture without text', 'hearth-candle', { lines: [] }, /cannot say “Easter”/],
])('leaving the choice of the product to the planner keeps what “%s” asks for', async (...row) => {
  const [request, product, wishes, told] = row
  const { create, hurry, read, act } = await openShopOf()
  const { id } = await create({ request })
  for (let question = 1; question <= 2; question += 1) {
    await hurry(id)
    const asked = (await read(id)).messages.at(-1)
    if (asked?.question) await act(id, 'answer', { messageId: asked.id, skip: true })
  }
  await hurry(id)
  const plan = (await read(id)).plans.at(-1)
  expect(plan?.brief).toMatch(told)
  expect(plan?.planSteps.at(-1)?.args).toMatchObject({
    product_slug: product,
    order: { takes: [{ wishes }] },
  })
})

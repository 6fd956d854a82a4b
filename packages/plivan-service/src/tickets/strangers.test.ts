import { CreditsSchema } from '@plivan/contract/records/credits.ts'
import { ProductsSchema } from '@plivan/contract/records/product.ts'
import { expect, test } from 'vitest'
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

test('a thing that nobody here has seen is asked for, and costs nothing until then', async () => {
  const { create, hurry, read, creditsLeft } = await openStranger()
  const { id } = await create({ request: 'Two pictures of my leather wallet', autoExecute: true })
  await hurry(id)
  const { messages } = await read(id)
  expect(messages.at(-1)?.question?.text).toBe('Do you have a photo of the leather wallet?')
  expect(await creditsLeft()).toBe(2000)
})

test('a photo that was attached once is a product from then on', async () => {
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

test('a note that nobody can follow changes nothing', async () => {
  const { put, read, refusal } = await openShopOf()
  const id = await put('results', { request: 'A video of the Dusk lamp' })
  const before = await read(id)
  const note = { variantIds: waiting(before), message: 'Let a horse jump over it' }
  expect(await refusal(id, 'variants/decline', note)).toMatch(/^CONFLICT/)
  expect((await read(id)).ticket.variants).toEqual(before.ticket.variants)
})

test('an example ad is told again for the stranger’s own product', async () => {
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

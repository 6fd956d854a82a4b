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
  const { create, hurry, upload, get, token, read } = await openStranger()
  const { id: photo } = await upload('tote.png', 'image/png')
  const first = await create({ request: 'A video for my Rowan tote', attachmentIds: [photo] })
  await hurry(first.id)
  const question = (await read(first.id)).messages.at(-1)?.question
  expect(question?.options.length).toBeGreaterThan(0)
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

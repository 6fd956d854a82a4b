import { RulesSchema } from '@plivan/contract/records/account.ts'
import { ProductSchema } from '@plivan/contract/records/product.ts'
import { expect, test } from 'vitest'
import { demoId } from '../accounts/demo-accounts.ts'
import { openShopOf } from '../testing/open-shop.ts'
import { rulesFor } from './standing-rules.ts'

test('rules stay with their product, however it and others are renamed', async () => {
  const { get, post, token } = await openShopOf()
  const write = (product: string, text: string) =>
    post('/api/rules', { product, text }, token, 'PUT')
  const add = async (name: string) =>
    ProductSchema.parse(await post('/api/products', { name }, token)).slug
  const call = (slug: string, name: string) =>
    post(`/api/products/${slug}`, { name }, token, 'PATCH')
  const rules = async () => {
    const answer = RulesSchema.parse(await (await get('/api/rules', token)).json())
    return Object.fromEntries(answer.rules.map(({ product, text }) => [product, text]))
  }
  const [first, second] = [await add('Blue bowl'), await add('Red bowl')]
  await write('blue bowl', 'No faces.')
  await write('Red bowl', 'Slowly.')

  await call(first, 'Grey bowl')
  await call(second, 'Blue bowl')
  await call(first, 'Red bowl')
  expect(await rules()).toEqual({ 'Red bowl': 'No faces.', 'Blue bowl': 'Slowly.' })

  await call(first, 'RED BOWL')
  await call(first, 'Sea bowl')
  const another = await add('Red bowl')
  await post(`/api/products/${another}`, {}, token, 'DELETE')
  expect(await rules()).toEqual({ 'Sea bowl': 'No faces.', 'Blue bowl': 'Slowly.' })

  // Rules can be written for a product before it exists.
  await write('Night bowl', 'Candlelight.')
  await call(first, 'Night bowl')
  expect(await rules()).toEqual({
    'Night bowl': 'Candlelight.\nNo faces.',
    'Blue bowl': 'Slowly.',
  })
})

test('a rule applies to all products that its words may mean, unless one has exactly that name', async () => {
  const { post, token, service } = await openShopOf()
  const rules = (slug: string) =>
    rulesFor(service.store, demoId('organization', 'paying@mail.example'), slug)
  const text = 'No faces.'
  for (const product of ['mugs', 'Speckle', 'DUSK LAMP']) {
    await post('/api/rules', { product, text: `${text} ${product}` }, token, 'PUT')
  }
  expect(rules('speckle-mug')).toEqual([`${text} mugs`, `${text} Speckle`])
  expect(rules('dusk-lamp')).toEqual([`${text} DUSK LAMP`])
  await post('/api/products', { name: 'Blue mug' }, token)
  expect([rules('speckle-mug').length, rules('blue-mug').length]).toEqual([2, 1])
  await post('/api/products', { name: 'Mugs' }, token)
  expect([rules('speckle-mug').length, rules('mugs').length]).toEqual([1, 1])
})

import { LibraryItemSchema } from '@plivan/contract/records/library.ts'
import { ProductSchema, ProductsSchema } from '@plivan/contract/records/product.ts'
import { expect, test } from 'vitest'
import { priceWords } from '../orders/offer.ts'
import { openShopOf, readAs } from '../testing/open-shop.ts'
import { kindOf } from './product-kind.ts'

test('the planner offers ads for a product that was added with a photo', async () => {
  const shop = await openShopOf()
  const { token, post, get, upload, create, read, hurry } = shop
  const list = async () =>
    readAs(ProductsSchema, await (await get('/api/products', token)).json()).products
  const photo = await upload('bowl.png', 'image/png')
  const saved = await post(`/api/uploads/${photo.id}/library`, { name: 'Bowl' }, token)
  const { id: imageAssetId } = readAs(LibraryItemSchema, saved)

  const added = { name: 'Blue bowl', price: 4250, currency: 'EUR', imageAssetId }
  const bowl = readAs(ProductSchema, await post('/api/products', added, token))
  expect(bowl).toMatchObject({ slug: 'blue-bowl', source: 'own', imageUrl: photo.url })
  expect((await post('/api/products', { name: 'blue BOWL' }, token)).error.code).toBe('DUPLICATE')
  const path = `/api/products/${bowl.slug}`
  const sizes = ['Small', 'Large']
  const changed = await post(path, { sizes, price: null }, token, 'PATCH')
  expect(readAs(ProductSchema, changed)).toMatchObject({ price: null, details: { sizes } })

  const { id } = await create({ request: 'A picture of the blue bowl' })
  await hurry(id)
  const [idea] = (await read(id)).messages.at(-1)?.question?.options ?? []
  const sketch = await get(new URL(idea?.imageUrl ?? '').pathname)
  expect(await sketch.text()).toMatch(/<image href=/)

  // The chat stays about the product under its new name.
  await post(path, { name: 'Sea dish' }, token, 'PATCH')
  expect(await plannedIn(shop, id)).toMatchObject({ product_slug: bowl.slug })

  const stranger = await shop.signIn('looking@mail.example')
  expect((await post(path, { name: 'Mine' }, stranger, 'PATCH')).error.code).toBe('NOT_FOUND')
  await post(path, {}, token, 'DELETE')
  expect((await list()).map(({ slug }) => slug)).not.toContain(bowl.slug)
  // A new organisation has no products.
  const fresh = await get('/api/products', await shop.signIn('new@mail.example'))
  expect(readAs(ProductsSchema, await fresh.json()).products).toEqual([])
})

test.each([
  ['PATCH', '/api/products/dusk-lamp', { price: 9900 }, { price: '$99' }],
  ['PATCH', '/api/products/dusk-lamp', { name: 'Moon light' }, { name: 'Moon light' }],
  ['POST', '/api/brands', { link: 'https://night-owl.example' }, {}],
])('after %s %s %j new ads show what is true now', async (method, path, change, shown) => {
  const shop = await openShopOf()
  await shop.post(path, change, shop.token, method)
  const { id } = await shop.create({ request: 'A video of the Dusk lamp' })
  await shop.hurry(id)
  // The ready films still show the old facts, so a new one is drawn.
  expect(await plannedIn(shop, id)).toMatchObject({ order: { takes: [{}] }, shown })
})

test('a plan with an outdated price has to be approved again before anything is paid', async () => {
  const { create, hurry, read, act, refusal, post, token, service } = await openShopOf()
  const request = 'A video of the Dusk lamp that says “Stay up”'
  const { id } = await create({ request })
  await hurry(id)
  // Plans of an earlier version of the service named no ideas.
  service.store.commit((change) => {
    const file = service.store.get('tickets', id)
    const plans = file?.plans.map((plan) => ({
      ...plan,
      planSteps: plan.planSteps.map((step) => ({
        ...step,
        args: Object.fromEntries(Object.entries(step.args).filter(([name]) => name !== 'ideas')),
      })),
    }))
    if (file && plans) change.put('tickets', { ...file, plans })
  })
  await post('/api/products/dusk-lamp', { category: 'lamps' }, token, 'PATCH')
  await act(id, 'plan/approve')
  await post('/api/products/dusk-lamp', { price: 9900 }, token, 'PATCH')
  expect(await refusal(id, 'execute')).toBe('CONFLICT')
  const { plans, ticket } = await read(id)
  expect(plans.map(({ status }) => status)).toEqual(['proposed'])
  expect(plans[0]?.planSteps.at(-1)?.args).toMatchObject({ shown: { price: '$99' } })
  expect(ticket.execution.status).toBe('idle')
  await act(id, 'plan/approve')
  expect((await act(id, 'execute')).ticket.execution.status).toBe('queued')
})

/** The paid step that a chat plans after its question was skipped. */
async function plannedIn({ act, read, hurry }: Awaited<ReturnType<typeof openShopOf>>, id: string) {
  const messageId = (await read(id)).messages.at(-1)?.id
  await act(id, 'answer', { messageId, skip: true })
  await hurry(id)
  return (await read(id)).plans.at(-1)?.planSteps.find(({ cost }) => cost === 'paid')?.args
}

test('a picture “with the price” shows the price of its product', async () => {
  const shop = await openShopOf()
  const { id } = await shop.create({ request: 'A picture of the Dusk lamp with the price' })
  await shop.hurry(id)
  expect(await plannedIn(shop, id)).toMatchObject({
    order: { takes: [{ wishes: { lines: ['$118'] } }] },
  })
})

test.each([
  ['Honey candle', 'home'],
  ['Coffee scrub', 'care'],
  ['Olive oil', 'food'],
  ['Soap in a jar', 'care'],
])('a %s is of the kind “%s”', (name, kind) => {
  expect(kindOf({ name })).toBe(kind)
})

test.each([
  ['for $49', 'One more', ['$99']],
  ['for $49', 'A square one too', ['Dusk.', '$99']],
  ['with the price', 'A square one too', ['Dusk.', '$99']],
])(
  'when the shop’s price changes after “A picture of the Dusk lamp %s”, “%s” says %j',
  async (said, text, lines) => {
    const { put, read, act, hurry, post, token } = await openShopOf()
    const id = await put('done', { request: `A picture of the Dusk lamp ${said}` })
    await post('/api/products/dusk-lamp', { price: 9900 }, token, 'PATCH')
    await act(id, 'messages', { text })
    await hurry(id)
    expect((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject({
      shown: { price: '$99' },
      order: { takes: [{ wishes: { lines } }] },
    })
  },
)

test.each([
  ['It costs $49', {}, '$99'],
  ['It was $145', { oldPrice: '$145' }, '$99'],
  ['It was $118, now $99', { oldPrice: '$118' }, '$99'],
])(
  'a waiting plan for “%s” shows a price that the shop changes since',
  async (said, old, price) => {
    const { put, read, refusal, post, token } = await openShopOf()
    const id = await put('plan', { request: `A video of the Dusk lamp. ${said}` })
    await post('/api/products/dusk-lamp', { price: 9900 }, token, 'PATCH')
    await refusal(id, 'plan/approve')
    expect((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args).toMatchObject({
      shown: { price: priceWords(old, price) },
    })
  },
)

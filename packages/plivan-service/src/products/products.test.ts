import { LibraryItemSchema } from '@plivan/contract/records/library.ts'
import { ProductSchema, ProductsSchema } from '@plivan/contract/records/product.ts'
import { expect, test } from 'vitest'
import { openShopOf, readAs } from '../testing/open-shop.ts'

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

  const stranger = await shop.signIn('looking@mail.example')
  expect((await post(path, { name: 'Mine' }, stranger, 'PATCH')).error.code).toBe('NOT_FOUND')
  await post(path, {}, token, 'DELETE')
  expect((await list()).map(({ slug }) => slug)).not.toContain(bowl.slug)
  // A new organisation has no products.
  const fresh = await get('/api/products', await shop.signIn('new@mail.example'))
  expect(readAs(ProductsSchema, await fresh.json()).products).toEqual([])
})

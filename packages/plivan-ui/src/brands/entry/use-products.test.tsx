import type { Product } from '@plivan/contract/records/product.ts'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { resetLocalState } from '../../core/sign-out.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { productBadge } from './creative-product.ts'
import { useProductsStore } from './products-store.ts'
import { useFreshProducts, useProducts } from './use-products.ts'

const productOf = (slug: string, name: string, more: Partial<Product> = {}): Product => ({
  slug,
  name,
  imageUrl: null,
  source: 'own',
  ...more,
})
const MUG = productOf('mug', 'Mug', { source: 'pack', description: 'Speckled by hand.' })

function serveCatalogue(...products: Product[]) {
  const shop = { products, created: productOf('', ''), bodies: new Array<unknown>() }
  installServer((request, body) => {
    if (request === 'GET /api/products') return answer({ products: shop.products })
    shop.bodies.push(body)
    return answer(shop.created)
  })
  return shop
}

test('a product keeps what was typed about it, and is found by the slug that it had', async () => {
  const shop = serveCatalogue(MUG)
  const { result, act } = await renderHook(() => useProducts())
  await expect.poll(() => result.current.state).toBe('ready')

  shop.created = productOf('new-1', 'Bowl', { category: 'Kitchen' })
  shop.products = [MUG, shop.created]
  const typed = { name: ' Bowl ', industry: 'kitchen', words: 'Bowl · $20', price: 0, stock: 0 }
  await act(() => result.current.addProduct(typed))
  // A price is not sent without its currency.
  expect(shop.bodies).toEqual([
    { name: 'Bowl', industry: 'kitchen', category: 'Kitchen', stock: 0 },
  ])
  const bowl = { position: 2, name: 'Bowl', industry: 'kitchen', words: 'Bowl · $20', isNew: true }
  expect(result.current.products).toMatchObject([{ words: 'Speckled by hand.' }, bowl])

  for (const slug of ['new-2', 'bowl']) {
    shop.products = [productOf(slug, 'Bowl'), MUG]
    await act(() => result.current.reload())
  }
  for (const slug of ['new-1', 'new-2', 'bowl']) {
    expect(result.current.find(slug)).toMatchObject({ slug: 'bowl', position: 1 })
  }

  shop.created = productOf('cup', 'Cup')
  shop.products = [shop.created, MUG]
  await act(() => useProductsStore.getState().update('bowl', { name: 'Cup' }))
  expect(result.current.find('new-1')).toMatchObject({ slug: 'cup' })

  shop.products = [productOf('a', 'Cup'), productOf('b', 'Cup'), MUG]
  await act(() => result.current.reload())
  expect(result.current.find('cup')).toBeUndefined()
})

test('a failed reading keeps the products until the sign-out', async () => {
  let list = refusal(500, 'INTERNAL', 'Out of order')
  installServer(() => list)
  const { result, act } = await renderHook(() => useProducts())
  await expect.poll(() => result.current.state).toBe('error')
  list = answer({ products: [MUG] })
  await act(() => result.current.reload())
  list = refusal(500, 'INTERNAL', 'Out of order')
  await renderHook(useFreshProducts)
  await expect.poll(() => result.current.error).toBe('Out of order')
  expect(result.current).toMatchObject({ state: 'ready', products: [MUG] })

  list = answer({ products: [] })
  await act(resetLocalState)
  await expect.poll(() => result.current.state).toBe('empty')
})

test('only a recently added product has a badge', () => {
  const now = Date.parse('2026-03-10T09:00:00Z')
  const badges = [
    { isNew: true },
    { createdAt: '2026-03-04T09:00:00Z' },
    { createdAt: '2026-03-03T09:00:00Z' },
    {},
    { source: 'pack' as const },
  ].map((more) => productBadge({ ...productOf('bowl', 'Bowl'), ...more }, now))
  expect(badges).toEqual(['now', 'new', undefined, 'new', undefined])
})

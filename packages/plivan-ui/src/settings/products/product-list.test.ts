import { expect, test } from 'vitest'
import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { newestFirst, productLine } from './product-list.ts'

const product = (name: string, facts: Partial<CreativeProduct> = {}): CreativeProduct => ({
  slug: name,
  name,
  imageUrl: null,
  ...facts,
})

test('new products come first, then the latest, then those without a time', () => {
  const products = [
    product('no time'),
    product('old', { createdAt: '2026-01-01T00:00:00Z' }),
    product('added', { isNew: true }),
    product('unreadable', { createdAt: 'soon' }),
    product('young', { createdAt: '2026-03-01T00:00:00Z' }),
    product('added after', { isNew: true }),
  ]
  expect(newestFirst(products).map(({ name }) => name)).toEqual([
    'added after',
    'added',
    'young',
    'old',
    'no time',
    'unreadable',
  ])
})

test.each([
  [{ price: 2850, currency: 'USD', photoCount: 6 }, '$28.50 · 6 photos'],
  [{ price: 2800, currency: 'USD' }, '$28'],
  [{ source: 'own', imageUrl: 'https://a.example/1.png' }, '1 photo'],
  [{ source: 'own' }, 'no photo yet'],
  [{}, ''],
] as const)('the line of a product with %o is %o', (facts, line) => {
  expect(productLine(product('Mug', facts))).toBe(line)
})

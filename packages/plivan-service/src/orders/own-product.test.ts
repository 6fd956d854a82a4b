import { expect, test } from 'vitest'
import type { DescribedProduct } from '../tickets/shop.ts'
import { ideasAbout } from './own-product.ts'

test('a product whose name is too long for the script writer gets ideas too', () => {
  const name =
    'A very long name for a small bowl that is thrown by hand, twice fired and glazed in blue'
  const product: DescribedProduct = { name, facts: [], kind: 'any', price: '$20', photo: null }
  expect(ideasAbout('video', product)).not.toHaveLength(0)
})

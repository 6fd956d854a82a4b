import type { Product } from '@plivan/contract/records/product.ts'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { SettingsProducts } from './settings-products.tsx'

const DETAILS = {
  addedByHand: true,
  link: null,
  description: null,
  sizes: [],
  price: null,
  currency: null,
  stock: null,
}

test('a product whose slug changes on the server during editing can still be saved', async () => {
  let mug: Product = {
    slug: 'own-1',
    name: 'Mug',
    imageUrl: null,
    source: 'own',
    details: DETAILS,
  }
  const sent: unknown[] = []
  installServer((request, body) => {
    if (request.startsWith('GET')) return answer({ products: [mug] })
    sent.push([request, body])
    return answer(mug)
  })
  await renderAt('/', <SettingsProducts />)
  await page.getByRole('button', { name: 'Mug' }).first().click()
  await page.getByLabelText('In stock').fill('12')
  mug = { ...mug, slug: 'mug' }
  await useProductsStore.getState().load({ force: true })
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.poll(() => sent).toEqual([['PATCH /api/products/mug', { stock: 12 }]])
})

import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import type { ProductDetails } from '@plivan/contract/records/product.ts'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { leavePage } from '../../core/leave-guard.ts'
import { adAccount } from '../../core/reads/ad-account.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { AddProductDialog, type ProductToAdd } from '../entry/add-product-dialog.tsx'
import type { CreativeProduct } from '../entry/creative-product.ts'
import { EditProductDialog } from '../entry/edit-product-dialog.tsx'

const photo = new File(['x'], 'bowl.png', { type: 'image/png' })
const upload = async () =>
  answer({
    id: 'u1',
    ticketId: null,
    name: 'bowl.png',
    kind: 'image',
    mime: 'image/png',
    size: 1,
    url: null,
    readState: 'unread',
    readError: null,
    createdAt: '2026-03-02T09:00:00Z',
  })
const MUG: CreativeProduct = { slug: 'mug', name: 'Speckle  mug', imageUrl: null }
const UNTOLD: ProductDetails = {
  addedByHand: false,
  link: null,
  description: null,
  sizes: [],
  price: null,
  currency: null,
  stock: null,
}
const add = () => page.getByRole('button', { name: 'Add product' })

test('the newest reading of a page fills the form', async () => {
  const pages = [deferred<PlivanResponse>(), deferred<PlivanResponse>()]
  const waiting = [...pages]
  installServer(() => waiting.shift()?.promise ?? answer({}))
  await render(
    <AddProductDialog open products={[]} onAdd={async () => undefined} onClose={() => {}} />,
  )
  const address = page.getByLabelText('Address of the product’s page')
  await page.getByLabelText('Name').fill('My bowl')
  for (const link of ['shop.example/vase', 'shop.example/bowl']) {
    await address.fill(link)
    await userEvent.keyboard('{Enter}')
  }
  // Disabled, because text typed while the page is read would be lost.
  await expect.element(page.getByLabelText('Name')).toBeDisabled()
  pages[0]?.resolve(answer({ name: 'Vase', description: '', sizes: [] }))
  pages[1]?.resolve(answer({ name: 'Bowl', description: '', sizes: ['Small'] }))
  await expect.element(page.getByLabelText('Name')).toHaveValue('Bowl')
  await expect.element(page.getByText('Small')).toBeVisible()
  expect(page.getByText('From the page').elements()).toHaveLength(2)
})

test('a product is added with the size that is being typed, and its photo is kept once', async () => {
  const copies: string[] = []
  installServer(
    (request) => {
      copies.push(request)
      return answer(libraryItemOf('photo'))
    },
    { upload },
  )
  const tries: ProductToAdd[] = []
  const onClose = vi.fn<() => void>()
  await render(
    <AddProductDialog
      open
      requirePhoto
      products={[MUG]}
      onClose={onClose}
      onAdd={async (product) => {
        tries.push(product)
        if (tries.length === 1) throw new Error('Out of order')
        return MUG
      }}
    />,
  )
  await page.getByLabelText('Name').fill('speckle MUG')
  // A click outside the dialog must not discard the name.
  await userEvent.click(document.body, { position: { x: 2, y: 2 }, force: true })
  expect(onClose).not.toHaveBeenCalled()
  await add().click()
  await expect.element(page.getByText('You already have a product called')).toBeVisible()
  await page.getByLabelText('Name').fill('Bowl')
  await add().click()
  await page.getByRole('option', { name: 'Kitchen' }).click()
  await page.getByLabelText('Sizes').click()
  await add().click()
  await expect.element(page.getByText('This product needs a photo.')).toBeVisible()
  await userEvent.upload(document.querySelector<HTMLInputElement>('[type=file]') ?? add(), photo)
  await expect.element(add()).toBeEnabled()

  await page.getByLabelText('Sizes').fill('Small')
  await page.getByRole('button', { name: 'Add another' }).click()
  await expect.element(page.getByLabelText('Sizes')).toHaveFocus()
  await page.getByLabelText('Sizes').fill('Large')
  await page.getByLabelText('Price').fill('38')
  await add().click()
  await expect.element(page.getByText('Out of order')).toBeVisible()
  await add().click()
  await expect.poll(() => onClose.mock.calls).toHaveLength(1)
  expect(tries[1]).toMatchObject({
    price: 38,
    photo: { uploadId: 'u1' },
    input: {
      name: 'Bowl',
      industry: 'kitchen',
      sizes: ['Small', 'Large'],
      price: 3800,
      currency: 'USD',
      imageAssetId: 'photo',
      words: '$38',
    },
  })
  expect(copies).toEqual(['POST /api/uploads/u1/library'])
})

test('a price in crowns needs a choice of the currency first', async () => {
  installServer(() => answer({}))
  const tries: ProductToAdd[] = []
  await render(
    <AddProductDialog
      open
      products={[{ ...MUG, currency: 'USD' }]}
      onClose={() => {}}
      onAdd={async (product) => {
        tries.push(product)
        return undefined
      }}
    />,
  )
  await page.getByLabelText('Name').fill('Bowl')
  await page.getByRole('combobox', { name: 'Industry' }).click()
  await page.getByRole('option', { name: 'Kitchen' }).click()
  const price = page.getByLabelText('Price')
  await price.fill('39 kr')
  await add().click()
  await expect.element(page.getByText('Which currency is “kr”?')).toBeVisible()
  expect(tries).toEqual([])
  await page.getByRole('button', { name: 'NOK' }).click()
  await expect.element(price).toHaveFocus()
  await expect.element(page.getByText('Which currency is “kr”?')).not.toBeInTheDocument()

  await add().click()
  await expect.poll(() => tries).toHaveLength(1)
  // "₪" belongs to a single currency, which counts even before the field is left.
  await price.fill('₪39.90')
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => tries).toHaveLength(2)
  expect(tries.map(({ input }) => [input.price, input.currency, input.words])).toEqual([
    [3900, 'NOK', expect.stringContaining('39')],
    [3990, 'ILS', '₪39.90'],
  ])
})

test('a price is in the shop’s currency, even if its products load later', async () => {
  const onAdd = vi.fn<() => Promise<undefined>>(async () => undefined)
  const dialog = (products: CreativeProduct[]) => (
    <AddProductDialog open products={products} onAdd={onAdd} onClose={() => {}} />
  )
  const { rerender } = await render(dialog([]))
  await page.getByLabelText('Name').fill('Bowl')
  await page.getByLabelText('Price').fill('39')
  await rerender(dialog([{ ...MUG, price: 2000, currency: 'ILS' }]))
  await page.getByRole('combobox', { name: 'Industry' }).click()
  await page.getByRole('option', { name: 'Kitchen' }).click()
  await add().click()
  await expect.poll(() => onAdd.mock.lastCall).toMatchObject([{ input: { currency: 'ILS' } }])
})

test('the first price of a shop is in the currency of its ads, also in an edit', async () => {
  const sent: unknown[] = []
  installServer((_request, body) => {
    sent.push(body)
    return refusal(500, 'INTERNAL')
  })
  const account = { accountId: '1', currency: 'EUR', spendCap: null, amountSpent: null }
  queryClient.setQueryData(adAccount.queryKey, account)
  const product = { ...MUG, details: UNTOLD }
  await render(<EditProductDialog product={product} products={[MUG]} onClose={() => {}} />)
  await page.getByLabelText('Price').fill('24')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.poll(() => sent).toEqual([{ price: 2400, currency: 'EUR' }])
})

test('a refused edit keeps what was typed, and one without changes sends nothing', async () => {
  const sent: unknown[] = []
  installServer((_request, body) => {
    sent.push(body)
    return refusal(500, 'INTERNAL', 'Out of order')
  })
  const product = { ...MUG, details: UNTOLD }
  const onClose = vi.fn<() => void>()
  await render(<EditProductDialog product={product} products={[]} onClose={onClose} />)
  await page.getByRole('button', { name: 'Save' }).click()
  expect(onClose).toHaveBeenCalledOnce()
  expect(sent).toEqual([])

  await page.getByLabelText('In stock').fill('12')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(page.getByText('Out of order')).toBeVisible()
  expect(sent).toEqual([{ stock: 12 }])
  await expect.element(page.getByLabelText('In stock')).toHaveValue('12')
  // A product of the shop's catalogue keeps its name.
  expect(page.getByLabelText('Name').elements()).toEqual([])
})

test('an edit leaves alone what a colleague has changed meanwhile', async () => {
  const sent: unknown[] = []
  installServer((_request, body) => {
    sent.push(body)
    return refusal(500, 'INTERNAL', 'Out of order')
  })
  const dialog = (price: number) => {
    const details = { ...UNTOLD, price, currency: 'USD' }
    return <EditProductDialog product={{ ...MUG, details }} products={[]} onClose={() => {}} />
  }
  const { rerender } = await render(dialog(7600))
  await rerender(dialog(9600))
  await page.getByLabelText('In stock').fill('7')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.poll(() => sent).toEqual([{ stock: 7 }])
})

test('a description replaces a newer one of a colleague only once that was shown', async () => {
  const sent: unknown[] = []
  installServer((request, body) => {
    const details = { ...UNTOLD, description: 'Theirs' }
    if (request === 'GET /api/products') return answer({ products: [{ ...MUG, details }] })
    if (request === 'POST /api/products/read-page') {
      return answer({ name: '', description: 'Of the page', sizes: [] })
    }
    sent.push(body)
    return refusal(500, 'INTERNAL', 'Out of order')
  })
  const product = { ...MUG, details: { ...UNTOLD, link: 'https://shop.example/mug' } }
  await render(<EditProductDialog product={product} products={[]} onClose={() => {}} />)
  await page.getByLabelText('Description').fill('Mine')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(page.getByText(/replace this: Theirs/)).toBeVisible()
  expect(sent).toEqual([])
  await page.getByLabelText('Address of the product’s page').click()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByLabelText('Description')).toHaveValue('Of the page')
  // The operator adopts part of the colleague's text.
  await page.getByLabelText('Description').fill('Mine and theirs')
  await expect.element(page.getByText(/replace this: Theirs/)).toBeVisible()
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.poll(() => sent).toEqual([{ description: 'Mine and theirs' }])
})

test('leaving the page waits for a decision about the new product', async () => {
  const onClose = vi.fn<() => void>()
  await render(
    <AddProductDialog open products={[]} onAdd={async () => undefined} onClose={onClose} />,
  )
  await page.getByLabelText('Name').fill('Bowl')
  const go = vi.fn<() => void>()
  leavePage(go)
  await page.getByRole('button', { name: 'Keep' }).click()
  await expect.element(page.getByLabelText('Name')).toHaveValue('Bowl')
  expect(go).not.toHaveBeenCalled()
  leavePage(go)
  await page.getByRole('button', { name: 'Discard' }).click()
  expect(onClose).toHaveBeenCalledOnce()
  expect(go).toHaveBeenCalledOnce()
})

import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { libraryItemOf } from '../../testing/library-items.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { LibraryPickerDialog } from '../entry/library-picker-dialog.tsx'
import {
  ALL_PRODUCTS,
  EVERYTHING,
  pickerMatches,
  type PickerFilter,
  pickerProducts,
} from './picker-matches.ts'

test('every word of a search must be found, in the name, the product or the chat', () => {
  const item = libraryItemOf('cup', {
    name: 'First cup',
    product: ' mug ',
    ticketTitle: 'Autumn sale',
    media: 'video',
    createdAt: '2026-11-05T12:00:00',
  })
  const matches = (narrow: Partial<PickerFilter>) =>
    pickerMatches(item, { ...EVERYTHING, ...narrow }, () => 'Speckle mug', '2026-11-10')
  const fits = (query: string, product = ALL_PRODUCTS) => matches({ query, product })
  expect(
    ['  ', 'CUP speckle', 'First_cup', 'autumn', 'cup lamp'].map((query) => fits(query)),
  ).toEqual([true, true, true, true, false])
  expect([fits('', 'mug'), fits('', 'lamp')]).toEqual([true, false])
  expect([matches({ type: 'video' }), matches({ type: 'image' })]).toEqual([true, false])
  expect([matches({ created: 'week' }), matches({ created: 'today' })]).toEqual([true, false])
  const days = { created: 'custom', from: '2026-11-05', to: '2026-11-05' } as const
  expect([matches(days), matches({ ...days, from: '2026-11-06' })]).toEqual([true, false])
})

test('products that left the catalogue can still be chosen', () => {
  const items = [{ product: 'old-lamp' }, { product: ' ' }, { product: 'mug' }]
  const catalogue = [
    { slug: 'vase', name: ' ' },
    { slug: 'mug', name: 'Mug' },
  ]
  expect(pickerProducts(items, catalogue, 'gone')).toEqual([
    { slug: 'gone', name: 'gone' },
    { slug: 'mug', name: 'Mug' },
    { slug: 'old-lamp', name: 'old-lamp' },
    { slug: 'vase', name: 'vase' },
  ])
})

test('a search reads further pages until it finds a match', async () => {
  const PAGES = 12
  let isBroken = true
  const asked: string[] = []
  installServer((request) => {
    if (!request.includes('/library/')) return answer({ products: [] })
    const after = Number(/after=(\d+)/.exec(request)?.[1] ?? 0)
    asked.push(String(after))
    if (after === 3 && isBroken) return refusal(500, 'INTERNAL', 'Out of order')
    const items = [0, 1, 2].map((at) => libraryItemOf(`item ${3 * after + at}`))
    const frames = libraryItemOf(`frames ${after}`, { kind: 'key_frames' })
    // Has no file of its own, only the still or the original without the text.
    const unsaved = libraryItemOf(`unsaved ${after}`, {
      textVersion: { from: 'film', layers: [], status: 'failed', error: 'Full', renderedAt: null },
    })
    const hasNextPage = after + 1 < PAGES
    // The first row repeats the last one of the previous page.
    const repeated = after > 0 ? [libraryItemOf(`item ${3 * after - 1}`)] : []
    return answer({
      items: [...repeated, ...items, frames, unsaved],
      hasNextPage,
      endCursor: hasNextPage ? String(after + 1) : null,
    })
  })
  const onPick = vi.fn<(items: readonly LibraryItem[]) => Promise<boolean>>(async () => true)
  const onClose = vi.fn<() => void>()
  await render(<LibraryPickerDialog open onPick={onPick} onClose={onClose} />)
  await page.getByPlaceholder('Search by name').fill('ITEM 35')
  await expect.element(page.getByText('Out of order')).toBeVisible()
  isBroken = false
  await page.getByRole('button', { name: 'Try again' }).click()
  await page.getByRole('checkbox', { name: 'item 35' }).click()
  expect(new Set(asked).size).toBe(PAGES)

  await page.getByPlaceholder('Search by name').fill('')
  expect(page.getByRole('checkbox').elements()).toHaveLength(3 * PAGES)
  await page.getByRole('checkbox', { name: 'item 2', exact: true }).click()
  await userEvent.tab()
  await page.getByRole('button', { name: 'Add 2 creatives' }).click()
  await expect.poll(() => onClose.mock.calls.length).toBe(1)
  expect(onPick.mock.calls[0]?.[0].map(({ id }) => id)).toEqual(['item 35', 'item 2'])
})

import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { LibraryCardMenu } from './card-menu.tsx'

test.each([
  ['keeps its product', 'mug', 0],
  ['can get another product once its own is deleted', 'lamp', 1],
])('a video of a chat %s', async (_, product, choices) => {
  useProductsStore.setState({ real: [{ slug: 'mug', name: 'Mug', imageUrl: null }] })
  const nothing = () => {}
  const item = libraryItemOf('film', { product })
  await render(
    <LibraryCardMenu item={item} trigger={null} onChanged={nothing} onRename={nothing} />,
    { wrapper: MemoryRouter },
  )
  await page.getByRole('button', { name: 'More for film' }).click()
  await expect.element(page.getByRole('menuitem', { name: 'Rename' })).toBeVisible()
  expect(page.getByRole('menuitem', { name: 'Choose a product' }).elements()).toHaveLength(choices)
})

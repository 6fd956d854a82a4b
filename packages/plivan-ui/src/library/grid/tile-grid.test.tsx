import { useState } from 'react'
import { createPortal } from 'react-dom'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { TileGrid } from './tile-grid.tsx'

const tilesOf = (name: string, count: number) =>
  Array.from({ length: count }, (_, place) => ({ id: `${name} ${place}`, ratio: 1 }))

function Tile({ id }: { id: string }) {
  const [open, setOpen] = useState(false)
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        {id}
      </button>
      {open &&
        createPortal(
          <input aria-label="Product" className="fixed right-0 bottom-0" />,
          document.body,
        )}
    </>
  )
}

test('a dialog stays open while new tiles push the one that opened it out of sight', async () => {
  const grid = (added: number) => (
    <TileGrid
      label="Files"
      tiles={[...tilesOf('new', added), ...tilesOf('old', 100)]}
      draw={({ id }) => <Tile id={id} />}
    />
  )
  const { rerender } = await render(grid(0))
  await page.getByRole('button', { name: 'old 0', exact: true }).click()
  await page.getByLabelText('Product').fill('Mug')
  await rerender(grid(100))
  await expect.element(page.getByRole('button', { name: 'new 0', exact: true })).toBeVisible()
  await userEvent.tab({ shift: true })
  await expect.element(page.getByLabelText('Product')).toHaveValue('Mug')
})

test('the tiles in view stay in place when the width changes or new ones arrive', async () => {
  const old = tilesOf('tile', 100)
  const grid = (width: number, tiles = old) => (
    <main style={{ width, height: 800, overflowY: 'auto' }}>
      <TileGrid label="Files" tiles={tiles} draw={({ id }) => <Tile id={id} />} />
    </main>
  )
  const { rerender } = await render(grid(1300))
  const main = page.getByRole('main').element()
  main.scrollTop = 2000
  // Four tiles fill a row.
  const tile = page.getByRole('button', { name: 'tile 24', exact: true })
  await expect.element(tile).toBeVisible()
  const shown = tile.element()
  const { top } = shown.getBoundingClientRect()

  const list = page.getByRole('list', { name: 'Files' }).element()
  for (const width of [1000, 700, 1300]) {
    const { clientHeight: height } = list
    await rerender(grid(width))
    // The tiles move to their new rows shortly after the list has its new width.
    await expect.poll(() => list.clientHeight).not.toBe(height)
    await expect.poll(() => tile.element().getBoundingClientRect().top).toBeCloseTo(top, 0)
  }
  expect(main.scrollTop).toBe(2000)

  await rerender(grid(1300, [...tilesOf('new', 3), ...old]))
  expect(shown.getBoundingClientRect().top).toBeCloseTo(top, 0)
  // The tile must keep its element, because a new one would make the picture flash.
  expect(tile.element()).toBe(shown)
})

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

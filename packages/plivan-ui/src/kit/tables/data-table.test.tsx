import { useState } from 'react'
import { createPortal } from 'react-dom'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { type Locator, page, userEvent } from 'vitest/browser'
import type { TableColumn } from './data-table-column.ts'
import { DataTable } from './data-table.tsx'

interface Ad {
  id: string
  spend: number
}

const ads = (count: number): Ad[] =>
  Array.from({ length: count }, (_, place) => ({ id: `Ad ${place + 1}`, spend: place }))

const columns: TableColumn<Ad>[] = [
  { id: 'name', head: 'Ad', cell: ({ id }) => id },
  {
    id: 'spend',
    head: 'Spend',
    width: 100,
    num: true,
    sortBy: (ad) => ad.spend,
    cell: (ad) => ad.spend,
  },
  { id: 'more', head: '', width: 60, cell: ({ id }) => <button type="button">More {id}</button> },
]

const cell = (name: string) => page.getByRole('cell', { name, exact: true })
const button = (name: string) => page.getByRole('button', { name, exact: true })
const settled = () => new Promise((resolve) => setTimeout(resolve, 50))

function Ads({ count, onRowPress }: { count: number; onRowPress?: (ad: Ad) => void }) {
  const [ticked, setTicked] = useState<ReadonlySet<string>>(new Set())
  return (
    <main style={{ height: 600, overflowY: 'auto' }}>
      <DataTable
        label="Ads"
        columns={columns}
        rows={ads(count)}
        nameOf={({ id }) => id}
        ticks={{ ticked, onChange: setTicked }}
        onRowPress={onRowPress}
      />
      <output>{ticked.size} picked</output>
    </main>
  )
}

test('only the rows near the window are drawn, and the focused one wherever it is', async () => {
  const { container } = await render(<Ads count={5000} />)
  const main = container.querySelector('main')
  const drawn = () => page.getByRole('row').elements().length
  expect(drawn()).toBeLessThan(60)

  button('More Ad 2').element().focus()
  main?.scrollTo(0, 48 * 3000)
  await expect.element(cell('Ad 3005')).toBeVisible()
  expect(drawn()).toBeLessThan(60)
  await expect.element(cell('Ad 40')).not.toBeInTheDocument()
  expect(document.activeElement?.textContent).toBe('More Ad 2')

  await userEvent.keyboard('{ArrowUp}')
  await expect.element(button('More Ad 1')).toHaveFocus()
  await expect.element(cell('Ad 3005')).not.toBeInTheDocument()
})

test('a row reached with the arrow keys is not hidden by the head or the totals', async () => {
  await render(<Ads count={500} />)
  button('More Ad 1').element().focus()
  for (let pressed = 0; pressed < 30; pressed += 1) await userEvent.keyboard('{ArrowDown}')
  await settled()
  const { bottom } = button('More Ad 31').element().getBoundingClientRect()
  expect(bottom).toBeLessThan(600 - 44)
})

test('a table that moves without being scrolled draws the rows that come into sight', async () => {
  const above = (height: number) => (
    <>
      <div style={{ height }} />
      <Ads count={500} />
    </>
  )
  const screen = await render(above(3000))
  expect(page.getByRole('row').elements().length).toBeLessThan(4)
  await screen.rerender(above(0))
  await expect.element(cell('Ad 10')).toBeVisible()
})

test('columns that do not fit beside the names go below them', async () => {
  const table = (width: number) => (
    <div style={{ width }}>
      <Ads count={2} />
    </div>
  )
  const box = (place: Locator) => place.element().getBoundingClientRect()
  const screen = await render(table(500))
  expect(box(cell('1')).top).toBe(box(cell('Ad 2')).top)

  await screen.rerender(table(300))
  await expect.poll(() => box(cell('1')).top - box(cell('Ad 2')).bottom).toBe(0)
  expect(box(button('More Ad 2')).bottom).toBeLessThan(box(cell('Ad 2')).bottom)
  expect(box(cell('1')).right).toBe(box(page.getByRole('row').last()).right)
})

test('a press on a row opens it, unless it hits a control or the space around one', async () => {
  const onRowPress = vi.fn<(ad: Ad) => void>()
  await render(<Ads count={3} onRowPress={onRowPress} />)
  await button('More Ad 1').click()
  await page.getByRole('checkbox', { name: 'Pick Ad 1' }).click()
  // Clicks just beside the tick box, as someone who missed it would.
  await page.getByRole('row', { name: 'Ad 1' }).click({ position: { x: 6, y: 24 } })
  expect(onRowPress).not.toHaveBeenCalled()
  await cell('Ad 2').click()
  expect(onRowPress.mock.calls.map(([ad]) => ad.id)).toEqual(['Ad 2'])
})

test('the box in the head picks all rows, or none when all are picked', async () => {
  await render(<Ads count={300} />)
  const all = page.getByRole('checkbox', { name: 'Pick all' })
  await page.getByRole('checkbox', { name: 'Pick Ad 3', exact: true }).click()
  await expect.element(all).toHaveAttribute('aria-checked', 'mixed')
  await all.click()
  await expect.element(page.getByText('300 picked')).toBeVisible()
  await all.click()
  await expect.element(page.getByText('0 picked')).toBeVisible()
})

test('a press on a column head sorts the rows and announces the order', async () => {
  await render(<Ads count={100} />)
  const head = page.getByRole('columnheader', { name: 'Spend' })
  await button('Spend').click()
  await expect.element(head).toHaveAttribute('aria-sort', 'descending')
  const first = () => page.getByRole('row').nth(1)
  await expect.element(first()).toHaveTextContent('Ad 100')
  await button('Spend').click()
  await expect.element(head).toHaveAttribute('aria-sort', 'ascending')
  await expect.element(first()).toHaveTextContent('Ad 1')
})

test('the arrow keys open a row, close it, and lead back to it from an inner row', async () => {
  const layer: TableColumn<Ad> = {
    id: 'layer',
    head: '',
    cell: ({ id }) => createPortal(<button type="button">Menu of {id}</button>, document.body),
  }
  function Campaign() {
    const [open, setOpen] = useState(false)
    return (
      <DataTable
        label="Campaigns"
        columns={[...columns, layer]}
        rows={[{ id: 'Autumn', spend: 9 }]}
        nameOf={({ id }) => id}
        levels={{
          isOpen: () => open,
          onToggle: () => setOpen(!open),
          innerOf: () => [{ id: 'Gift buyers', spend: 3 }],
        }}
      />
    )
  }
  await render(<Campaign />)
  const chevron = button('Autumn')
  chevron.element().focus()
  await userEvent.keyboard('{ArrowRight}')
  await expect.element(chevron).toHaveAttribute('aria-expanded', 'true')
  // The menu belongs to the row, but is elsewhere on the page.
  button('Menu of Autumn').element().focus()
  await userEvent.keyboard('{ArrowLeft}')
  await expect.element(chevron).toHaveAttribute('aria-expanded', 'true')
  button('More Gift buyers').element().focus()
  await userEvent.keyboard('{ArrowLeft}')
  await expect.element(chevron).toHaveFocus()
  await userEvent.keyboard('{ArrowLeft}')
  await expect.element(cell('Gift buyers')).not.toBeInTheDocument()
})

import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { SplitRow, SplitView } from './split-view.tsx'

const Products = ({ width = 1000 }: { width?: number }) => (
  <div style={{ width }}>
    <SplitView
      open
      onBack={() => {}}
      className="h-60"
      list={<SplitRow title="Speckle mug" chosen />}
    >
      An item
    </SplitView>
  </div>
)

const edge = () => page.getByRole('separator')

async function point(type: string, x: number) {
  const init = { bubbles: true, isPrimary: true, pointerId: 1, clientX: x, clientY: 50 }
  edge().element().dispatchEvent(new PointerEvent(type, init))
  // Real pointer events arrive one task at a time.
  await new Promise((done) => setTimeout(done))
}

test('the edge of the list can be moved by pointer and by keyboard', async () => {
  await render(<Products />)
  const width = (px: number) => expect.element(edge()).toHaveAttribute('aria-valuenow', String(px))
  const capture = () => {}
  // Synthetic pointers cannot be captured.
  Object.assign(edge().element(), { setPointerCapture: capture })

  await point('pointerdown', 264)
  await point('pointermove', 267)
  await width(264)
  await point('pointermove', 300)
  await width(300)
  await point('pointermove', 900)
  await width(400)
  await userEvent.keyboard('{Escape}')
  await width(264)
  await point('pointermove', 320)
  await point('pointerup', 320)
  await width(264)

  await point('pointerdown', 264)
  await point('pointermove', 300)
  await point('pointerup', 310)
  await width(310)

  await edge().dblClick()
  await width(264)
  edge().element().focus()
  await userEvent.keyboard('{ArrowRight}')
  await width(280)
  await userEvent.keyboard('{Home}')
  await width(220)
})

test('in a narrow place an open item covers the list', async () => {
  const screen = await render(<Products />)
  const row = page.getByRole('button', { name: 'Speckle mug' })
  const back = page.getByRole('button', { name: 'Back to the list' })
  await expect.element(row).toBeVisible()
  await expect.element(back).not.toBeInTheDocument()
  await screen.rerender(<Products width={700} />)
  await expect.element(back).toBeVisible()
  await expect.element(row).not.toBeInTheDocument()
})

import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { ReviewRow } from './review-row.tsx'

test.each([
  [4, 0, 1],
  [5, 5, 0],
  [60, 60, 0],
])(
  'dragging the row by %i px scrolls it by %i px and opens %i tiles',
  async (way, left, opened) => {
    const open = vi.fn<() => void>()
    await render(
      <div style={{ width: 300 }}>
        <ReviewRow label="To review" shape="portrait" height={100} watch={null}>
          {[1, 2, 3, 4].map((tile) => (
            <li key={tile} className="shrink-0">
              <button type="button" onClick={open} style={{ width: 150, height: 100 }}>
                {`Tile ${tile}`}
              </button>
            </li>
          ))}
        </ReviewRow>
      </div>,
    )
    const row = page.getByRole('list').element()
    const tile = page.getByRole('button', { name: 'Tile 1' }).element()
    const event = (type: string, clientX: number, buttons: number) =>
      tile.dispatchEvent(
        new PointerEvent(type, {
          pointerType: 'mouse',
          pointerId: 1,
          clientX,
          buttons,
          bubbles: true,
        }),
      )
    event('pointerdown', 200, 1)
    event('pointermove', 200 - way, 1)
    event('pointerup', 200 - way, 0)
    tile.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }))
    expect(row.scrollLeft).toBe(left)
    expect(open).toHaveBeenCalledTimes(opened)
  },
)

import { expect, test } from 'vitest'
import { drawText, lettersOf, setText } from './set-words.ts'

/** The pixels of a drawn text. */
function drawn(text: string, direction?: 'ltr' | 'rtl') {
  const context = new OffscreenCanvas(600, 120).getContext('2d')
  if (!context) throw new Error('No canvas')
  const box = { x: 0, y: 0, w: 600, h: 120 }
  const set = setText(context, text, lettersOf(0), box, { size: 60, align: 'left', stands: 'top' })
  drawText(context, direction ? { ...set, direction } : set, '#000', 9)
  return context.getImageData(0, 0, 600, 120).data
}

test.each(['50% הנחה היום', 'חצי מחיר!'])('"%s" runs from right to left', (text) => {
  expect(drawn(text)).toEqual(drawn(text, 'rtl'))
  expect(drawn(text)).not.toEqual(drawn(text, 'ltr'))
})

test('an English line runs from left to right', () => {
  expect(drawn('Half price!')).toEqual(drawn('Half price!', 'ltr'))
})

test('a price below other words keeps its own line', () => {
  const context = new OffscreenCanvas(600, 300).getContext('2d')
  if (!context) throw new Error('No canvas')
  const box = { x: 0, y: 0, w: 600, h: 300 }
  const placing = { size: 60, align: 'left', stands: 'top' } as const
  const { words } = setText(context, 'Be mine\n$29', lettersOf(0), box, placing)
  const [be, mine, price] = words.map(({ y }) => y)
  expect(mine).toBe(be)
  expect(price).toBeGreaterThan(mine ?? 0)
})

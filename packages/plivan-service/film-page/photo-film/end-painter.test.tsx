import { expect, test } from 'vitest'
import { contextOf } from './canvas-of.ts'
import { endPainter } from './end-painter.ts'
import { openStage } from './stage.ts'

const words = { lines: [], name: 'Blend', price: '', call: '', shop: 'Ridge' }

/**
 * Draws the last shot with a logo three times as wide as high. Returns the logo's width in pixels,
 * and the green channel next to it.
 */
function endWith(colour: string, look: number, background = 'transparent') {
  const logo = new OffscreenCanvas(300, 100)
  const paper = contextOf(logo)
  paper.fillStyle = background
  paper.fillRect(0, 0, 300, 100)
  paper.fillStyle = colour
  paper.fillRect(0, 0, 300, 60)
  const canvas = new OffscreenCanvas(540, 960)
  const context = contextOf(canvas)
  const stage = openStage(context, { width: 540, height: 960, look, manner: {}, words }, null)
  endPainter(stage, null, words, logo)(1, 9)
  const { data } = context.getImageData(0, 0, 540, 960)
  const [r, g, b] = paper.getImageData(0, 0, 1, 1).data
  const isLogo = (at: number) => data[at] === r && data[at + 1] === g && data[at + 2] === b
  const found = Array.from({ length: data.length / 4 }, (_, at) => at).filter((at) =>
    isLogo(4 * at),
  )
  const columns = found.map((at) => at % 540)
  const left = Math.min(...columns)
  const middle = found[Math.floor(found.length / 2)] ?? 0
  const beside = 4 * (middle - (middle % 540) + left - 3)
  return { width: Math.max(...columns) - left, green: data[beside + 1] ?? 0 }
}

test('a logo with its own background gets no second one', () => {
  expect(endWith('#fdfeff', 0, '#eef0f2').green).toBeGreaterThan(150)
})

test.each([
  ['a dark logo in the evening', '#010203', 2, [200, 255]],
  ['a white logo by day', '#fdfeff', 0, [0, 60]],
  ['a dark logo by day', '#010203', 0, [150, 240]],
] as const)('%s can be read, however wide it is', (_, colour, look, [from, to]) => {
  const { width, green } = endWith(colour, look)
  expect(width).toBeGreaterThan(90)
  expect(green).toBeGreaterThanOrEqual(from)
  expect(green).toBeLessThanOrEqual(to)
})

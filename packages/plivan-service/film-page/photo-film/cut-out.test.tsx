import { expect, test } from 'vitest'
import { contextOf } from './canvas-of.ts'
import { cutOut } from './cut-out.ts'

const SIDE = 480

/** A ring with a stone on a light backdrop. */
function ringOf(metal: string, stone: number) {
  const picture = new OffscreenCanvas(SIDE, SIDE)
  const context = contextOf(picture)
  context.fillStyle = '#eeece8'
  context.fillRect(0, 0, SIDE, SIDE)
  context.strokeStyle = metal
  context.lineWidth = 22
  context.beginPath()
  context.arc(240, 260, 100, 0, 2 * Math.PI)
  context.stroke()
  context.fillStyle = '#3f7f8c'
  context.beginPath()
  context.arc(240, 150, stone, 0, 2 * Math.PI)
  context.fill()
  return picture
}

const showsBand = (ring: OffscreenCanvas) =>
  contextOf(ring).getImageData(240, 360, 1, 1).data[3] === 255

test.each([
  ['a golden ring is cut out with its band', '#c8922e', 36, true],
  // Its band has the colours of a shadow, so that only the stone would be cut out.
  ['a photo of a silver ring stays as it is', '#9aa0a6', 36, null],
  ['so does one with a big stone', '#9aa0a6', 80, null],
])('%s', (_, metal, stone, hasBand) => {
  const product = cutOut(ringOf(metal, stone))
  expect(product && showsBand(product)).toBe(hasBand)
})

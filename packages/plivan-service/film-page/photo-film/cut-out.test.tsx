import { expect, test } from 'vitest'
import { contextOf } from './canvas-of.ts'
import { cutOut } from './cut-out.ts'

const SIDE = 480

/** A ring with a stone on a light backdrop. */
function ringOf(metal: string, stone: number, band = 22) {
  const picture = new OffscreenCanvas(SIDE, SIDE)
  const context = contextOf(picture)
  context.fillStyle = '#eeece8'
  context.fillRect(0, 0, SIDE, SIDE)
  context.strokeStyle = metal
  context.lineWidth = band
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
  // A silver band has the colours of a shadow, so only the stone would be cut out.
  ['a photo of a silver ring stays as it is', '#9aa0a6', 36, null],
  ['so does one with a big stone', '#9aa0a6', 80, null],
])('%s', (_, metal, stone, hasBand) => {
  const product = cutOut(ringOf(metal, stone))
  expect(product && showsBand(product)).toBe(hasBand)
})

test.each([
  ['a thick wreath', 90, 0],
  ['a wreath of leaves', 60, 60],
])('the middle of %s becomes transparent', (_, band, leaves) => {
  const picture = ringOf('#3f6b3a', 36, band)
  const context = contextOf(picture)
  for (let leaf = 0; leaf < leaves; leaf += 1) {
    const [angle, far] = [2.4 * leaf, 100 + 30 * Math.sin(leaf)]
    context.beginPath()
    context.ellipse(
      240 + far * Math.cos(angle),
      260 + far * Math.sin(angle),
      16,
      6,
      leaf,
      0,
      2 * Math.PI,
    )
    context.fill()
  }
  const wreath = cutOut(picture)
  expect(wreath && contextOf(wreath).getImageData(240, 260, 1, 1).data[3]).toBe(0)
})

test.each([18, 30])(
  'a white label stays on a mug, and the hole in its handle of %i px becomes transparent',
  (handle) => {
    const picture = new OffscreenCanvas(SIDE, SIDE)
    const context = contextOf(picture)
    const fill = (colour: string, ...place: [number, number, number, number]) => {
      context.fillStyle = colour
      context.fillRect(...place)
    }
    fill('#f6f6f4', 0, 0, SIDE, SIDE)
    fill('#2f5670', 100, 140, 220, 240)
    fill('#fbfaf8', 120, 190, 180, 120)
    context.fillStyle = '#333'
    context.font = 'bold 30px sans-serif'
    context.fillText('Tea time', 146, 240)
    context.strokeStyle = '#2f5670'
    context.lineWidth = handle
    context.strokeRect(320, 190, 70, 120)
    const mug = cutOut(picture)
    const alphaAt = (x: number, y: number) => mug && contextOf(mug).getImageData(x, y, 1, 1).data[3]
    expect([alphaAt(200, 290), alphaAt(355, 250)]).toEqual([255, 0])
  },
)

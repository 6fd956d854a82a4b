import type { LibraryTextCaptions } from '@plivan/contract/records/library-text.ts'
import { expect, test } from 'vitest'
import { CANVAS, cropFor } from './crop.ts'
import { CAPTION_STYLES } from './design-limits.ts'
import { loadFonts } from './fonts.ts'
import { KIT_CSS } from './kit-css.ts'
import type { OverlayLayer } from './layer.ts'
import { drawAt, LAYER_CSS, paintDocument } from './painting.ts'

const look = {
  item: 'diecut',
  start: 2,
  end: 4,
  k1: '#ff0000',
  k2: '#ffffff',
  words: { offer: '25% off' },
}
const place = { x: 0, y: 0, nw: 186, nh: 207, minFont: 15, s: 1 }
const layer = (id: string, more: Partial<OverlayLayer> = {}): OverlayLayer => ({
  ...look,
  ...place,
  ...more,
  id,
})
const caps: LibraryTextCaptions = {
  style: 'clean',
  k1: '#ffffff',
  k2: '#ffffff',
  fs: 30,
  y: 400,
  lines: [{ id: 'line', start: 0, end: 10, text: 'Tea' }],
}

function openCanvas() {
  const host = document.createElement('div')
  const sheet = document.createElement('style')
  sheet.textContent = KIT_CSS + LAYER_CSS
  const canvas = document.createElement('div')
  canvas.className = 'cv'
  host.attachShadow({ mode: 'open' }).append(sheet, canvas)
  document.body.append(host)
  const shown = () =>
    Array.from(canvas.querySelectorAll<HTMLElement>('.layer'))
      .filter((part) => getComputedStyle(part).visibility === 'visible')
      .map((part) => part.dataset['id'])
  return { canvas, shown }
}

test('layers are stacked by track under the captions, and a broken one does not hide the others', () => {
  const { canvas, shown } = openCanvas()
  const layers = [
    layer('top', { tr: 1 }),
    layer('first'),
    layer('broken', { item: 'nothing' }),
    layer('second', { tr: 0 }),
  ]
  const animations = paintDocument(canvas, { layers, caps }, 10)
  drawAt(animations, 2)
  expect(shown()).toEqual(['first', 'second', 'top', 'caps'])
  drawAt(animations, 4)
  expect(shown()).toEqual(['caps'])
  paintDocument(canvas, { layers, caps: { ...caps, lines: [] } }, 10)
  expect(canvas.querySelector('.caps')).toBeNull()
})

test('a frozen layer does not move while it is visible', () => {
  const { canvas } = openCanvas()
  const animations = paintDocument(
    canvas,
    { layers: [layer('held', { still: 0.2 })], caps: null },
    10,
  )
  const entrances = () =>
    animations
      .filter(({ effect }) => Number.isFinite(Number(effect?.getComputedTiming().endTime)))
      .slice(2)
      .map(({ currentTime }) => currentTime)
  drawAt(animations, 2)
  const held = entrances()
  drawAt(animations, 3.5)
  expect(held.length).toBeGreaterThan(0)
  expect(entrances()).toEqual(held)
})

test.each(['4:5', '1:1'] as const)('an end card fits into a video cropped to %s', (shape) => {
  const { canvas } = openCanvas()
  canvas.style.cssText = 'position:absolute;top:0;left:0'
  const crop = cropFor(shape)
  const words = { shop: 'Fern & Ember', line: 'Free shipping for slow mornings', price: '$28' }
  const more = { offer: '25% off', code: 'SLOW25', site: 'fernandember.com' }
  const card = { ...look, id: 'card', item: 'frost', words: { ...words, ...more } }
  drawAt(paintDocument(canvas, { layers: [card], caps: null, crop }, 4), 3.9)
  const rows = Array.from(canvas.querySelectorAll('.card > *'), (row) =>
    row.getBoundingClientRect(),
  )
  expect(rows).toHaveLength(6)
  expect(Math.min(...rows.map(({ top }) => top))).toBeGreaterThan(crop.y)
  expect(Math.max(...rows.map(({ bottom }) => bottom))).toBeLessThan(crop.y + crop.h)
})

const LONG = 'Every morning begins a little warmer with a mug that was thrown by hand by the sea'

test.each([
  [LONG, null, 560],
  [LONG, '4:5', 400],
  [LONG, '1:1', 400],
  ['Tea', '1:1', 600],
  ['Tea', '1:1', 100],
] as const)('the captions "%s" fit into a film of the shape %s', async (text, shape, y) => {
  await loadFonts()
  const { canvas } = openCanvas()
  canvas.style.cssText = 'position:absolute;top:0;left:0'
  const crop = shape && cropFor(shape)
  const lines = [{ id: 'line', start: 0, end: 4, text }]
  for (const style of CAPTION_STYLES) {
    paintDocument(canvas, { layers: [], caps: { ...caps, style, y, lines }, crop }, 4)
    const { top, bottom } = canvas.querySelector('.cap')?.getBoundingClientRect() ?? new DOMRect()
    const film = crop ?? CANVAS
    expect(top).toBeGreaterThanOrEqual(film.y)
    expect(bottom).toBeLessThanOrEqual(film.y + film.h)
  }
})

test('captions that fit stay where they were put', () => {
  const { canvas } = openCanvas()
  canvas.style.cssText = 'position:absolute;top:0;left:0'
  paintDocument(canvas, { layers: [], caps: { ...caps, y: 598 } }, 10)
  expect(canvas.querySelector('.cap')?.getBoundingClientRect().top).toBe(598)
})

test.each([
  ['#ffffff', 'dark'],
  ['#111111', 'light'],
])('captions of %s have a %s rim', (k2, rim) => {
  const { canvas } = openCanvas()
  const lines = [{ id: 'line', start: 0, end: 10, text: 'Tea for two' }]
  for (const style of CAPTION_STYLES) {
    drawAt(
      paintDocument(canvas, { layers: [], caps: { ...caps, style, k1: k2, k2, lines } }, 10),
      0,
    )
    const [, unspoken = canvas] = canvas.querySelectorAll('.w')
    expect(lightOf(getComputedStyle(unspoken).webkitTextStrokeColor)).toBe(rim)
  }
})

function lightOf(colour: string) {
  const context = new OffscreenCanvas(1, 1).getContext('2d')
  if (!context) throw new Error('No canvas')
  context.fillStyle = colour
  context.fillRect(0, 0, 1, 1)
  const [red = 0, , , opacity = 0] = context.getImageData(0, 0, 1, 1).data
  if (opacity < 128) return 'faint'
  return red < 128 ? 'dark' : 'light'
}

test('the fonts of the looks are loaded once', async () => {
  expect(loadFonts()).toBe(loadFonts())
  await loadFonts()
  expect(document.fonts.check('20px "Permanent Marker"')).toBe(true)
})

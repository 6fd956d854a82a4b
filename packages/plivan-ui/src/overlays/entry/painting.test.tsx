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

test('on a still picture, the look that shows word after word keeps the offer', () => {
  const { canvas } = openCanvas()
  const words = { hook: 'Have you seen this?', offer: 'Buy two, get one free!' }
  const held = layer('held', { item: 'captions', start: 0, end: 5, still: 3600, words })
  drawAt(paintDocument(canvas, { layers: [held], caps: null }, 5), 2.5)
  const shown = Array.from(canvas.querySelectorAll('.beats > *')).filter(
    (line) => getComputedStyle(line).visibility === 'visible',
  )
  expect(shown.map(({ textContent }) => textContent?.replaceAll(/\s+/g, ' ').trim())).toEqual([
    'Buy two, get one free!',
  ])
})

/** Shows only the left part of the video. */
const CLOSE = { r: '9:16', x: 0, y: 80, w: 240, h: 427 } as const

test.each([cropFor('4:5'), cropFor('1:1'), CLOSE])('an end card fits into the crop %o', (crop) => {
  const { canvas } = openCanvas()
  canvas.style.cssText = 'position:absolute;top:0;left:0'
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
  expect(Math.min(...rows.map(({ left }) => left))).toBeGreaterThan(crop.x)
  expect(Math.max(...rows.map(({ right }) => right))).toBeLessThan(crop.x + crop.w)
  const pane = canvas.querySelector('.pane')?.getBoundingClientRect()
  expect([pane?.left, pane?.top]).toEqual([crop.x, crop.y])
})

test.each([
  ['stack', 0, 360, '.mid, .foot'],
  ['stack', 280, 360, '.mid, .foot'],
  ['stack', 219, 202, '.mid, .foot'],
  ['marker', 140, 360, '.text .fit'],
] as const)('the words of the look "%s" stay in a crop at %d px', (item, y, h, parts) => {
  const { canvas } = openCanvas()
  canvas.style.cssText = 'position:absolute;top:0;left:0'
  const words = { offer: '25% off', site: 'fernandember.com' }
  const ring = item === 'marker' && { x: 55, y: 160, w: 250, h: 320 }
  const added = { ...look, id: 'look', item, words, ...ring }
  const crop = { ...cropFor('1:1'), y, h }
  drawAt(paintDocument(canvas, { layers: [added], caps: null, crop }, 4), 3.9)
  const shown = Array.from(canvas.querySelectorAll(parts), (part) => part.getBoundingClientRect())
  expect(shown.length).toBeGreaterThan(0)
  // The marker's words are tilted.
  expect(Math.min(...shown.map(({ top }) => top))).toBeGreaterThan(y - 10)
  expect(Math.max(...shown.map(({ bottom }) => bottom))).toBeLessThan(y + h)
})

const LONG = 'Every morning begins a little warmer with a mug that was thrown by hand by the sea'

test.each([
  [LONG, null, 560],
  [LONG, cropFor('4:5'), 400],
  [LONG, cropFor('1:1'), 400],
  [LONG, CLOSE, 400],
  ['Tea', cropFor('1:1'), 600],
  ['Tea', cropFor('1:1'), 100],
])('the captions "%s" fit into the crop %o', async (text, crop, y) => {
  await loadFonts()
  const { canvas } = openCanvas()
  canvas.style.cssText = 'position:absolute;top:0;left:0'
  const lines = [{ id: 'line', start: 0, end: 4, text }]
  for (const style of CAPTION_STYLES) {
    paintDocument(canvas, { layers: [], caps: { ...caps, style, y, lines }, crop }, 4)
    const { top, bottom, left, right } =
      canvas.querySelector('.cap')?.getBoundingClientRect() ?? new DOMRect()
    const film = crop ?? CANVAS
    expect(top).toBeGreaterThanOrEqual(film.y)
    expect(bottom).toBeLessThanOrEqual(film.y + film.h)
    expect(left).toBeGreaterThanOrEqual(film.x)
    expect(right).toBeLessThanOrEqual(film.x + film.w)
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

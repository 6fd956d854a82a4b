import { expect, test } from 'vitest'
import { catalogueEntry } from '../../overlays/entry/catalogue.ts'
import { cropFor } from '../../overlays/entry/crop.ts'
import type { OverlayLayer, PieceLayer } from '../../overlays/entry/layer.ts'
import { BAND_PLACES, bandPlace, bandPlaced } from './band-place.ts'
import { fitColours, refitColours } from './fit-colours.ts'
import { leastCoveredY } from './free-place.ts'
import { layerAt } from './layer-at.ts'
import { layerBox } from './layer-box.ts'
import { duplicated, withNewLayer } from './layer-list.ts'
import { wordsFor } from './look-words.ts'
import { dragged, nudged } from './move-layer.ts'
import { newLayer, previewLayer } from './new-layer.ts'
import { newPictureLayer } from './new-picture-layer.ts'
import { pulledCorner, stepped, withWords, writtenScale } from './size-layer.ts'

const piece = (changes: Partial<PieceLayer> = {}): PieceLayer => ({
  id: 'piece',
  item: 'bigword',
  k1: '#ffffff',
  k2: '#000000',
  start: 0,
  end: 10,
  x: 50,
  y: 100,
  nw: 100,
  nh: 50,
  s: 1,
  minFont: 20,
  ...changes,
})
const band = piece({ item: 'band.red', x: 0, nw: 360 })
const endCard: OverlayLayer = {
  id: 'card',
  item: 'frost',
  k1: '#ffffff',
  k2: '#000000',
  start: 8,
  end: 10,
}

test.each([
  [4.9, true],
  [5.1, false],
])('a layer %d px beside the middle snaps there: %s', (beside, snaps) => {
  const { layer, guides } = dragged(piece(), 130 - 50 + beside, 0)
  expect(guides).toEqual({ x: snaps, y: false })
  expect(layer.x).toBe(snaps ? 130 : 135)
})

test('a band only moves up and down', () => {
  expect(dragged(band, 40, 30)).toMatchObject({
    layer: { x: 0, y: 130 },
    guides: { x: false, y: false },
  })
  expect(nudged(band, 'ArrowLeft', true).x).toBe(0)
  expect(nudged(piece(), 'ArrowLeft', true).x).toBe(40)
})

test.each([
  ['a whole film', null, { top: 80, middle: 295, bottom: 398 }],
  ['a square film', cropFor('1:1'), { top: 140, middle: 295, bottom: 398 }],
] as const)('a band can be put at the top, middle and bottom of %s', (_, crop, tops) => {
  for (const place of BAND_PLACES) {
    const placed = bandPlaced(band, place, crop)
    expect(layerBox(placed).y).toBe(tops[place])
    expect(bandPlace(placed, crop)).toBe(place)
  }
})

test('dragging a corner resizes a layer within its limits, around the opposite corner', () => {
  const grown = pulledCorner(piece(), 'nw', -30, 0)
  expect(grown.s).toBe(1.3)
  const { x, y, w, h } = layerBox(grown)
  expect([x + w, y + h]).toEqual([150, 150])
  expect(pulledCorner(piece({ nw: 360, nh: 60, item: 'band.red' }), 'se', 20, 0).x).toBeLessThan(0)

  const box = { ...endCard, id: 'box', item: 'marker', x: 0, y: 0, w: 200, h: 200 }
  expect(pulledCorner(box, 'se', -300, 2000)).toMatchObject({ w: 50, h: 1280 })
})

test('letters never shrink below a readable size, and rounding never exceeds the limits', () => {
  expect(writtenScale(0.2, 0.3331, 1)).toBe(0.334)
  // Letters of 20 px can be read down to a scale of 0.7.
  expect(pulledCorner(piece(), 'se', -90, -45).s).toBe(0.7)
  // Small print that was never readable may stay, but not shrink.
  const small = piece({ s: 1.2, minFont: 7 })
  expect(stepped(small, -1).s).toBe(1.2)
  expect(stepped(small, 1).s).toBe(1.32)
})

test('a layer with longer words keeps its middle, and its size if the words fit', () => {
  const size = { nw: 300, nh: 50, minFont: 20 }
  const worded = withWords(piece(), { offer: 'Half price' }, size)
  expect(layerBox(worded)).toEqual({ x: -50, y: 100, w: 300, h: 50 })
  expect(withWords(piece({ s: 2 }), {}, size).s).toBe(1.32)
})

test('a click selects a layer under an end card, and prefers the selected one', () => {
  const point = { x: 60, y: 110 }
  const hidden = piece({ id: 'hidden', end: 2 })
  expect(layerAt([hidden, endCard], point, 9)?.id).toBe('hidden')
  expect(layerAt([hidden, piece()], point, 9, 'hidden')?.id).toBe('piece')
  expect(layerAt([piece(), hidden], point, 9, 'hidden')?.id).toBe('hidden')
  expect(layerAt([endCard], point, 9)?.id).toBe('card')
  expect(layerAt([piece()], { x: 0, y: 0 }, 1)).toBeNull()
})

test('an end card ends the layers that show when it appears, but not one that has just begun', () => {
  const [running, begun] = withNewLayer([piece(), piece({ start: 7.8 })], endCard)
  expect([running?.end, begun?.end]).toEqual([8, 10])
})

test('a new picture goes where it covers least, and the logo into its corner', () => {
  const area = { x: 20, y: 80, w: 320, h: 400 }
  const sticker = { id: 's', src: 'https://a.example/s.png', name: 'S', from: 'upload' } as const
  const size = { width: 400, height: 200 }
  const first = newPictureLayer({ ...sticker, ...size }, 10, [], area)
  expect(first).toMatchObject({ nw: 100, nh: 50, s: 1.25, x: 118 })
  const second = newPictureLayer({ ...sticker, ...size }, 10, [first], area)
  const [above, below] = [layerBox(first), layerBox(second)]
  expect(below.y >= above.y + above.h || above.y >= below.y + below.h).toBe(true)

  const logo = newPictureLayer({ ...sticker, ...size, from: 'logo' }, 10, [first], area)
  const { x, y, w } = layerBox(logo)
  expect([x + w, y]).toEqual([336, 84])
  expect(leastCoveredY({ x: 0, y: 0, w: 10, h: 500 }, [], area)).toBeNull()
})

function entry(id: string) {
  const found = catalogueEntry(id)
  if (!found) throw new Error(id)
  return found
}
const look = {
  entry: entry('bigword'),
  words: {},
  size: { nw: 600, nh: 200, minFont: 40 },
  duration: 10,
  others: [],
  area: { x: 20, y: 80, w: 300, h: 400 },
  ground: () => 0,
}

test('new looks are readable, lie in the free area and have words of their own', () => {
  expect(newLayer(look)).toMatchObject({ s: 0.5, x: 20, start: 0, end: 10 })
  expect(newLayer({ ...look, entry: entry('frost') }).start).toBe(8)
  expect(wordsFor(entry('band.sale'), { band: ' ', small: 'Today' })).toMatchObject({
    band: 'November sale',
    small: 'Today',
  })
  const sticker = wordsFor(entry('diecut'), { offer: '25% off', line: 'Speckle mug' })
  expect(sticker).toEqual({ offer: '25% off' })
  expect(previewLayer(entry('bigword'), {}, look.size)).toMatchObject({ s: 0.5, x: 30 })
})

test('a new look ends when the end card appears', () => {
  expect(newLayer({ ...look, others: [endCard] }).end).toBe(8)
})

test('new bands lie beside each other, and those for the edges at their edge', () => {
  const size = { nw: 360, nh: 40, minFont: 20 }
  const others: OverlayLayer[] = []
  for (const id of ['band.red', 'band.black', 'band.top', 'band.top', 'band.bottom']) {
    others.push(newLayer({ ...look, entry: entry(id), size, others }))
  }
  expect(others.map((added) => layerBox(added).y)).toEqual([278, 320, 80, 122, 440])
  // A text at that edge is not covered.
  const text = piece({ x: 20, y: 380, nw: 300, nh: 90 })
  const above = newLayer({ ...look, entry: entry('band.bottom'), size, others: [text] })
  expect(layerBox(above).y).toBeLessThanOrEqual(340)
})

test('a ring on a low picture is large enough to be saved, and inside the picture', () => {
  const area = { x: 16, y: 226, w: 328, h: 188 }
  const { y, w, h } = layerBox(newLayer({ ...look, entry: entry('marker'), area }))
  expect(Math.min(w, h)).toBeGreaterThanOrEqual(50)
  expect(y + h).toBeLessThanOrEqual(area.y + area.h)
})

test('a look without a background takes the colour that shows on the picture', () => {
  const bigword = catalogueEntry('bigword')
  const [dark, light] = [bigword?.k1.hex, bigword?.onLight?.[0]]
  const white = () => 1
  const added = fitColours({ ...piece(), item: 'bigword' }, white)
  expect(added).toMatchObject({ k1: light, halo: true })
  expect(refitColours(added, () => 0.1)).toMatchObject({ k1: dark })
  expect(refitColours(added, () => null)).toBe(added)
  // Colours chosen by the operator and older layers do not change.
  const chosen = { ...added, k1: '#00ff00' }
  expect(refitColours(chosen, white)).toBe(chosen)
  const stored = { ...piece(), item: 'bigword', k1: dark ?? '', k2: dark ?? '' }
  expect(refitColours(stored, white)).toBe(stored)
  expect(fitColours(piece({ item: 'stamp' }), white)).toEqual(piece({ item: 'stamp' }))
})

test('a copy lies beside its original, unless the video is full', () => {
  const [, copy] = duplicated([piece()], 'piece', 'copy')
  expect(copy).toMatchObject({ id: 'copy', x: 62, y: 112 })
  const full = Array.from({ length: 20 }, () => piece())
  expect(duplicated(full, 'piece', 'copy')).toBe(full)
})

import { expect, test } from 'vitest'
import type { PlacementKey } from '../entry/placements.ts'
import { safeRect } from '../entry/placements.ts'
import { fromKit } from '../kit-scripts/from-kit.ts'
import { STYLES } from '../looks/styles.ts'
import { GX, GY } from './grid.ts'
import type { Layout, LayoutSample } from './layout.ts'
import { makeBeats } from './make-beats.ts'
import type { SlotDefinition } from './plan-record.ts'
import { plan } from './plan.ts'

const cells = (value: number) => Array.from({ length: (GX * GY) / 4 }, () => value)
const nothing = { faces: [], people: [], attention: [], text: [] }
const sample: LayoutSample = { t: 0, ...nothing, luma: cells(100), chroma: cells(0) }
const video = (found: Partial<LayoutSample>, more: Partial<Layout> = {}): Layout => ({
  duration: 10,
  cuts: [],
  grid: [GX / 2, GY / 2],
  category: 'services',
  samples: [{ ...sample, ...found }],
  ...more,
})

const words = fromKit('OVERLAY').derive({})
const planned = (slot: SlotDefinition, layout: Layout, placement: PlacementKey = 'ig_reels') =>
  plan({ id: 'test', slots: { piece: slot } }, layout, placement, words)
const placesOf = (slot: SlotDefinition, layout: Layout) =>
  planned(slot, layout).slots['piece'] ?? []

test.each([
  [10, [], [0, 2.5, 5]],
  [5, [], [0, 2.5]],
  [2, [], [0]],
  [10, [0.2, 9.8], [0, 2.5, 5]],
  [10, [3, 3.5], [0, 3.5]],
])('a video of %i s with cuts at %j has beats from %j', (duration, cuts, starts) => {
  const beats = makeBeats(video({}, { duration, cuts }))
  expect(beats.map(({ t0 }) => t0)).toEqual(starts)
  expect(beats.map(({ last }) => last).indexOf(true)).toBe(beats.length - 1)
  expect(beats[0]?.cut).toBe(false)
})

test('a beat begins where the main part of the picture moves away', () => {
  const faces = (x: number) => ({ faces: [[x, 0.2, 0.3, 0.3]] as const })
  const samples = [0, 1, 2, 3, 4, 5].map((t) => ({ ...sample, t, ...faces(t < 3 ? 0 : 0.6) }))
  expect(makeBeats(video({}, { duration: 6, samples })).map(({ t0 }) => t0)).toEqual([0, 3])
})

test('a piece avoids faces, and is left out if it would have to become unreadably small', () => {
  const face = { faces: [[0, 0, 1, 0.35]] as const }
  const slot = { w: 300, h: 100, pref: [0.5, 0] as [number, number], minFont: 20 }
  const [place] = placesOf(slot, video(face))
  expect(place?.y).toBeGreaterThan(0.35 * 640)
  const [crowded] = placesOf({ ...slot, minFont: 14, h: 400 }, video(face))
  expect(crowded).toBeNull()
})

test('the plan marks bright ground and keeps a piece where it was', () => {
  const places = placesOf({ w: 200, h: 80 }, video({ luma: cells(136) }))
  expect(places).toHaveLength(3)
  expect(places[0]).toMatchObject({ dark: true, shade: false, s: 1 })
  expect(places.map((place) => place?.x)).toEqual(places.map(() => places[0]?.x))
})

test('a frame goes around the product, and is left out of a video without one', () => {
  const product = { box: [0.3, 0.3, 0.4, 0.3] as const, d: 0.2 }
  const around = { w: 100, h: 100, kind: 'around' as const }
  const goods = video({ product }, { category: 'goods' })
  expect(placesOf(around, goods)[0]).toMatchObject({ x: 98, y: 182, w: 164, h: 212 })
  expect(planned(around, video({})).coverage).toBe(0)
  expect(planned({ w: 900, h: 10 }, goods).coverage).toBe(0)
  expect(planned(around, goods).coverage).toBe(1)
})

test.each([
  [0.61, true],
  [0.6, false],
])('a text counts as printed on the product if %f of it lies there: %s', (share, isPrinted) => {
  // The product spans the left half; the text extends beyond it to the right.
  const product = { box: [0, 0, 0.5, 1] as const, d: 0.1 }
  const text = [{ box: [0.5 - 0.4 * share, 0.4, 0.4, 0.1] as const, str: 'Tea' }]
  const { infos } = planned({ w: 50, h: 50 }, video({ product, text }, { category: 'goods' }))
  expect(infos[0]?.texts.length).toBe(isPrinted ? 0 : 1)
})

test.each(STYLES.map((style) => [style.id, style] as const))('%s can be placed', (_, style) => {
  const layout = video({}, { category: 'goods' })
  expect(plan(style, layout, 'ig_reels', words).coverage).toBeGreaterThan(0)
})

test('the lower part of the frame stays free for a disclaimer', () => {
  const { y, h } = safeRect('ig_stories', { disclaimer: true })
  expect(y + h).toBeCloseTo(0.6 * 640)
})

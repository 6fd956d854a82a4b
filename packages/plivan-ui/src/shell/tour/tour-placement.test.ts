import { expect, test } from 'vitest'
import { type Box, cardPosition, type Place, px, scrollAdjust, spotBox } from './tour-placement.ts'

const WINDOW = [1440, 900] as const
const box = (l: number, t: number, w: number, h: number): Box => ({ l, t, w, h })

test.each<[string, Box, Place, { x: number; y: number; place: Place }]>([
  ['beside the anchor', box(100, 200, 300, 80), 'right', { x: 424, y: 192, place: 'right' }],
  ['above it', box(400, 500, 300, 80), 'top', { x: 392, y: 296, place: 'top' }],
  ['left, at the window’s edge', box(1200, 60, 240, 40), 'right', { x: 836, y: 52, place: 'left' }],
  [
    'below, between both edges',
    box(340, 60, 1000, 40),
    'right',
    { x: 332, y: 124, place: 'bottom' },
  ],
  [
    'over it, when no side has room',
    box(90, 20, 1300, 870),
    'top',
    { x: 82, y: 640, place: 'bottom' },
  ],
  [
    'no further than the edge',
    box(1380, 10, 50, 40),
    'bottom',
    { x: 1088, y: 74, place: 'bottom' },
  ],
])('the card is placed %s', (_where, anchor, wanted, position) => {
  expect(cardPosition(anchor, wanted, 180, ...WINDOW)).toEqual(position)
})

test('in a window that is too small, the card stays at the upper left', () => {
  expect(cardPosition(box(10, 10, 300, 180), 'top', 180, 340, 220)).toMatchObject({ x: 12, y: 12 })
})

test.each([
  ['in view', box(0, 200, 100, 100), 0],
  ['below the edge', box(0, 900, 100, 100), 550],
  ['above the edge', box(0, -300, 100, 100), -650],
  ['taller than the page', box(0, 400, 100, 2000), 328],
])('a part that is %s is scrolled into view if necessary', (_where, anchor, by) => {
  expect(scrollAdjust(anchor, box(0, 56, 1000, 688))).toBe(by)
})

test('the spot is a little larger than the highlighted part, and its lengths are rounded', () => {
  expect(spotBox(box(20, 20, 100, 40))).toEqual(box(12, 12, 116, 56))
  expect([px(12.3456), px(3)]).toEqual(['12.35px', '3px'])
})

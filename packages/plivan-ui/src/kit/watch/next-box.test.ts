import { expect, test } from 'vitest'
import { nextBox } from './next-box.ts'

/** A row of three boxes, a row of two wide ones, and a row that ends early. */
const BOXES = [
  { top: 0, left: 0, width: 100 },
  { top: 0, left: 110, width: 100 },
  { top: 0, left: 220, width: 100 },
  { top: 300, left: 0, width: 155 },
  { top: 300, left: 165, width: 155 },
  { top: 600, left: 0, width: 60 },
]

test.each([
  ['ArrowRight', 2, 3],
  ['ArrowLeft', 3, 2],
  ['ArrowLeft', 0, undefined],
  ['ArrowRight', 5, undefined],
  ['ArrowDown', 2, 4],
  ['ArrowDown', 4, 5],
  ['ArrowDown', 5, undefined],
  ['ArrowUp', 5, 3],
  ['ArrowUp', 4, 2],
  ['ArrowUp', 1, undefined],
  ['Enter', 1, undefined],
])('%s leads from tile %i to %s', (key, from, to) => {
  expect(nextBox(key, BOXES, from)).toBe(to)
})

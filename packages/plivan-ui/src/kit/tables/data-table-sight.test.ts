import { expect, test } from 'vitest'
import { drawnLines, linesBetween } from './data-table-sight.ts'

/** Three lines of 50 px, then two of 100. */
const TOPS = [0, 50, 100, 150, 250, 350]

test.each([
  ['the top', -30, 20, 0, 0],
  ['the middle', 60, 160, 1, 3],
  ['an edge, of which the next line has no part', 0, 50, 0, 0],
  ['all of them', -500, 900, 0, 4],
  ['a place above the table', -900, -500, 0, 0],
  ['a place below it', 900, 1500, 4, 4],
])('the visible lines: %s', (_, from, to, first, last) => {
  expect(linesBetween(TOPS, from, to)).toEqual({ first, last })
})

test.each([
  ['nothing', 20, -1, [8, 9, 10]],
  ['the first line', 20, 0, [0, 1, 8, 9, 10]],
  ['a line further down', 20, 15, [8, 9, 10, 14, 15, 16]],
  ['a line in sight', 20, 9, [8, 9, 10]],
  ['a line of a table that has become shorter', 10, 12, [8, 9]],
])(
  'with the focus on %s the drawn lines include it and its neighbours',
  (_, count, focused, drawn) => {
    expect(drawnLines({ first: 8, last: 10 }, count, focused)).toEqual(drawn)
  },
)

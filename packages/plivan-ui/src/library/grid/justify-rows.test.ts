import { expect, test } from 'vitest'
import { justifyRows } from './justify-rows.ts'

const squares = (count: number) => Array.from({ length: count }, () => 1)

test.each([
  ['seven squares', squares(7), 1000, 10, 300, ['0 327', '3 327', '6 300 ragged']],
  ['eight portraits', Array(8).fill(0.5625), 1000, 10, 300, ['0 281', '6 300 ragged']],
  ['a wide tile first', [4, 1], 1000, 10, 300, ['0 250', '1 300 ragged']],
  ['a wide tile that opens its row', [1, 1, 1, 8], 1000, 10, 300, ['0 327', '3 125']],
  ['two heights equally far from the target', [1, 1], 1000, 0, 750, ['0 500']],
  ['a row exactly as high as wanted', squares(3), 950, 10, 310, ['0 310']],
  ['a shape that nobody knows', [Number.NaN], 1000, 10, 300, ['0 300 ragged']],
  ['part of a pixel', [1], 300.9, 10, 300, ['0 300']],
  ['no width', [1], 0, 10, 300, []],
  ['no tiles', [], 1000, 10, 300, []],
])('%s', (_, ratios, width, gap, target, expected) => {
  const rows = justifyRows(ratios, width, { gap, target })
  expect(
    rows.map(({ start, height, justified }) => `${start} ${height}${justified ? '' : ' ragged'}`),
  ).toEqual(expected)
  for (const { widths, justified } of rows.filter((row) => row.justified)) {
    const filled = widths.reduce((sum, one) => sum + one, gap * (widths.length - 1))
    expect(justified && filled).toBeCloseTo(Math.floor(width))
  }
})

import { expect, test } from 'vitest'
import { axisTicks } from './chart-axis.ts'
import { DONUT_C, donutSegments, miniLineGeometry, vbarsGeometry } from './chart-geometry.ts'
import { areaPath } from './chart-paths.ts'

test.each([
  [0, false, [0, 0.25, 0.5, 0.75, 1]],
  [-3, true, [0, 1]],
  [0.3, false, [0, 0.1, 0.2, 0.3]],
  [2, true, [0, 1, 2]],
  [3.5, false, [0, 1, 2, 3, 4]],
  [10, false, [0, 2.5, 5, 7.5, 10]],
  [10, true, [0, 3, 6, 9, 12]],
  [13, false, [0, 5, 10, 15]],
  [1234, false, [0, 500, 1000, 1500]],
  [4000, false, [0, 1000, 2000, 3000, 4000]],
])('an axis up to %d (whole: %s) has the ticks %j', (max, whole, ticks) => {
  expect(axisTicks(max, whole)).toEqual(ticks)
})

const rowsOf = (...values: number[]) => values.map((value) => ({ label: 'Day', value }))

test('bars share the width, and a bar with the value 0 can be seen', () => {
  const week = vbarsGeometry(rowsOf(0, 5, 10, 1, 1, 1, 1), 320, 150)
  expect(week).toMatchObject({ base: 128, barWidth: 31 })
  expect(week.bars.slice(0, 3).map(({ height }) => height)).toEqual([4, 54, 108])

  const single = vbarsGeometry(rowsOf(7), 320, 150)
  expect(single.bars).toEqual([{ x: 140, y: 20, height: 108, centre: 160 }])
  expect(single.barWidth).toBe(40)
})

test.each([
  ['one value', [5], [{ x: 8, y: 14 }], { x: 8, y: 14 }],
  ['a single zero', [0], [{ x: 8, y: 128 }], undefined],
  [
    'only zeros',
    [0, 0],
    [
      { x: 8, y: 128 },
      { x: 312, y: 128 },
    ],
    undefined,
  ],
])('a line of %s', (_case, values, points, peak) => {
  const line = miniLineGeometry(values, 320, 150)
  expect(line.points).toEqual(points)
  expect(line.peak).toEqual(peak)
})

test('the parts of a ring follow one another with a gap', () => {
  const [small, large] = donutSegments(rowsOf(1, 3))
  expect(small).toEqual({ dash: DONUT_C / 4 - 2, gap: DONUT_C - (DONUT_C / 4 - 2), offset: 0 })
  expect(large?.dash).toBeCloseTo((3 * DONUT_C) / 4 - 2)
  expect(large?.offset).toBeCloseTo(-DONUT_C / 4)
  expect(donutSegments(rowsOf(0, 0)).map(({ dash }) => dash)).toEqual([0, 0])
})

test('an area skips points without a value and is empty with fewer than two points', () => {
  const same = (value: number) => value
  const points = [
    [0, 1],
    [1, null],
    [2, 3.14159],
  ] as const
  expect(areaPath(points, same, same)).toBe('M0 1 L2 3.1 L2 0 L0 0 Z')
  expect(areaPath(points.slice(0, 2), same, same)).toBe('')
})

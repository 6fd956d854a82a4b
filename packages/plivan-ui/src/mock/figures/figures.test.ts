import { expect, test } from 'vitest'
import { intSeries } from './draws.ts'
import { aggregate, dayValue, TODAY } from './series.ts'
import { homeVsLine, valueOver } from './windows.ts'

test.each([
  [[1, 1, 1], 10, [4, 3, 3]],
  [[1, 2, 1], 7, [2, 3, 2]],
  [[0.4, 0.4], 0, [0, 0]],
])('%j becomes whole numbers that add up to %i', (values, total, whole) => {
  expect(intSeries(values, total)).toEqual(whole)
})

test('the last 30 days match the totals of the sample shop', () => {
  const last30 = (figure: Parameters<typeof aggregate>[0]) => aggregate(figure, TODAY - 29, 30)
  expect(last30('sales')).toBeCloseTo(3460)
  expect(last30('orders')).toBe(75)
  expect(last30('roas')).toBeCloseTo(946 / 285)
  expect(last30('cpo')).toBeCloseTo(285 / 36)
})

test('a day grows up to its total, and has no rates before anything was spent or sold', () => {
  const hours = [0, 6, 9.5, 10, 24].map((hour) => dayValue('sales', TODAY, hour) ?? 0)
  expect(hours).toEqual(hours.toSorted((a, b) => a - b))
  expect(hours.at(-1)).toBeCloseTo(aggregate('sales', TODAY, 1) ?? 0)
  expect(dayValue('roas', TODAY, 0)).toBeNull()
  expect(dayValue('cpo', TODAY, 0)).toBeNull()
})

test('today counts up to the current time', () => {
  const at = (hour: number) => valueOver('sales', 'today', new Date(2026, 2, 10, hour))
  expect(at(0)).toBe(0)
  expect(at(20)).toBeGreaterThan(at(9))
})

test.each([
  ['today', 'so far today · vs last Tuesday at this hour'],
  ['yesterday', 'Mon, Mar 9 · vs last Monday'],
  ['7', 'vs previous period · Feb 25 – Mar 3'],
] as const)('%s is compared: %s', (range, line) => {
  expect(homeVsLine(range, new Date(2026, 2, 10, 14))).toBe(line)
})

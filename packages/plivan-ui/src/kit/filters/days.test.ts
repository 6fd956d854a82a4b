import { expect, test } from 'vitest'
import { addDays, addMonths, daysIn, rangeOf, weeksOf } from './days.ts'

test.each([
  ['2026-10-31', 1, '2026-11-30'],
  ['2024-01-31', 1, '2024-02-29'],
  ['2026-03-31', -1, '2026-02-28'],
  ['2026-12-15', 1, '2027-01-15'],
])('%s plus %i month lands in the right month', (day, count, expected) => {
  expect(addMonths(day, count)).toBe(expected)
})

test('a change to summer time neither adds a day nor loses one', () => {
  expect(addDays('2026-03-28', 2)).toBe('2026-03-30')
  expect(daysIn({ from: '2026-03-28', to: '2026-03-30' })).toBe(3)
})

test('a month is shown in six weeks that begin on Monday', () => {
  const weeks = weeksOf('2026-11-12')
  expect(weeks.map(([monday]) => monday)).toEqual([
    '2026-10-26',
    '2026-11-02',
    '2026-11-09',
    '2026-11-16',
    '2026-11-23',
    '2026-11-30',
  ])
  expect(weeks.at(-1)?.at(-1)).toBe('2026-12-06')
})

test('the days of a range are put in order', () => {
  expect(rangeOf('2026-11-11', '2026-11-02')).toEqual({ from: '2026-11-02', to: '2026-11-11' })
})

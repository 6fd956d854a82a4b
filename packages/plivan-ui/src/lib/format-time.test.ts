import { describe, expect, test } from 'vitest'
import { isolateRtlDate, isoDate, startOfDay } from './dates.ts'
import {
  clockTime,
  clockWords,
  formatAge,
  formatDate,
  formatDuration,
  formatLength,
  formatRelativeTime,
} from './format-time.ts'
import { DAY, HOUR, MINUTE } from './times.ts'

const now = Date.parse('2026-03-20T12:00:00Z')
const ago = (ms: number) => new Date(now - ms).toISOString()

describe('relative time', () => {
  test.each([
    [-MINUTE, 'just now'],
    [59_000, 'just now'],
    [61_000, '1m ago'],
    [90 * MINUTE, '1h ago'],
    [30 * HOUR, 'yesterday'],
    [2 * DAY, '2d ago'],
    [7 * DAY, formatDate(ago(7 * DAY))],
  ])('%i ms ago reads %s', (past, text) => {
    expect(formatRelativeTime(ago(past), now)).toBe(text)
  })
})

describe('age', () => {
  test.each([
    [30_000, 'Now'],
    [59 * MINUTE, '59m'],
    [DAY, '1d'],
    [7 * DAY, '1w'],
    [29 * DAY, '4w'],
    [30 * DAY, '1mo'],
    [364 * DAY, '12mo'],
    [365 * DAY, '1yr'],
  ])('%i ms is %s', (past, text) => {
    expect(formatAge(ago(past), now)).toBe(text)
  })
})

test.each([
  [new Date(2026, 2, 5, 9, 5).getTime(), '9:05'],
  [new Date(2026, 2, 5, 14, 30).toISOString(), '14:30'],
  ['soon', ''],
])('the time of day of %s reads "%s"', (at, text) => {
  expect(clockTime(at)).toBe(text)
})

test('the time of another day names that day', () => {
  const at = new Date(2026, 2, 5, 17, 40)
  const words = [at.getTime(), at.getTime() + DAY].map((time) => clockWords(at.toISOString(), time))
  expect(words).toEqual(['17:40', 'Mar 5, 17:40'])
  expect(clockWords('', 0)).toBe('')
})

test.each([
  ['Jan 20, 2027', 'Jan 20, 2027'],
  ['20 يناير 2027', '\u206820 يناير 2027\u2069'],
  ['20 בינו׳ 2027', '\u206820 בינו׳ 2027\u2069'],
])('the date %s reads in the right order beside other text', (date, marked) => {
  expect(isolateRtlDate(date)).toBe(marked)
})

test('an unreadable time gives an empty text', () => {
  expect([formatRelativeTime('soon'), formatAge('soon'), formatDate('soon')]).toEqual(['', '', ''])
})

test.each([
  [59_999, '59s'],
  [MINUTE, '1m 00s'],
  [HOUR, '1h 00m'],
  [DAY, '1d 0h'],
  [90_061_000, '1d 1h'],
  [-1, ''],
  [Infinity, ''],
])('a duration of %i ms reads %s', (ms, text) => {
  expect(formatDuration(ms)).toBe(text)
})

test.each([
  [8.6, '0:09'],
  [59.6, '1:00'],
  [3725, '1:02:05'],
  [-1, '0:00'],
  [NaN, '0:00'],
])('a video of %d seconds is %s long', (seconds, text) => {
  expect(formatLength(seconds)).toBe(text)
})

test('a date keeps its day in the operator’s time zone', () => {
  const lateEvening = new Date(2026, 0, 5, 23, 59)
  const earlyMorning = new Date(2026, 0, 5, 0, 1)
  expect([isoDate(lateEvening), isoDate(earlyMorning)]).toEqual(['2026-01-05', '2026-01-05'])
  expect(startOfDay(lateEvening)).toEqual(new Date(2026, 0, 5))
})

import { addDays } from '../../kit/filters/days.ts'
import { isoDate } from '../../lib/dates.ts'
import { DAY } from '../../lib/times.ts'
import { pad2 } from '../../lib/words.ts'
import type { DateKey } from './calendar-item.ts'

/** How many months the operator can page back or ahead from today. */
const MONTHS_AWAY = 12

const TUESDAY = 2
const THURSDAY = 4

const STYLES = {
  short: { weekday: 'short', month: 'short', day: 'numeric' },
  day: { month: 'short', day: 'numeric' },
  weekday: { weekday: 'short' },
  long: { weekday: 'long', month: 'long', day: 'numeric' },
} as const satisfies Record<string, Intl.DateTimeFormatOptions>

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']

/** `month` is zero-based, as in `Date`. */
export const keyOf = (year: number, month: number, day: number): DateKey =>
  `${String(year).padStart(4, '0')}-${pad2(month + 1)}-${pad2(day)}`

const utcDateOf = (key: DateKey) => new Date(`${key}T00:00:00Z`)

export const formatCalendarDate = (key: DateKey, style: keyof typeof STYLES = 'short') =>
  utcDateOf(key).toLocaleDateString('en-US', { ...STYLES[style], timeZone: 'UTC' })

export const daysUntil = (key: DateKey, now: Date) =>
  Math.round((utcDateOf(key).getTime() - utcDateOf(isoDate(now)).getTime()) / DAY)

/**
 * Reads "Tue, Oct 6 · 6:00 pm". A month that has passed means next year. The weekday reveals dates
 * that are one more year ahead.
 */
export function whenToKey(when: string, now: Date): DateKey {
  const [, name = '', day] = when.match(new RegExp(`(${MONTHS.join('|')})\\s+(\\d{1,2})`)) ?? []
  if (!day) return isoDate(now)
  const month = MONTHS.indexOf(name)
  const year = now.getFullYear() + Number(month < now.getMonth())
  const first = keyOf(year, month, Number(day))
  const second = keyOf(year + 1, month, Number(day))
  const isNamed = (key: DateKey) => when.startsWith(formatCalendarDate(key))
  return !isNamed(first) && isNamed(second) ? second : first
}

/** Returns the first date after today that falls on the weekday. */
function nextWeekday(weekday: number, now: Date): DateKey {
  const ahead = (weekday - now.getDay() + 7) % 7 || 7
  return addDays(isoDate(now), ahead)
}

export const nextTuesday = (now: Date) => nextWeekday(TUESDAY, now)
export const nextThursday = (now: Date) => nextWeekday(THURSDAY, now)

export interface YearMonth {
  year: number
  month: number
}

export const monthOf = (date: Date): YearMonth => ({
  year: date.getFullYear(),
  month: date.getMonth(),
})

/** Returns the month that is `step` months away, or null if the calendar does not reach that far. */
export function monthAway({ year, month }: YearMonth, step: number, now: Date) {
  const next = new Date(year, month + step, 1)
  const fromNow = (next.getFullYear() - now.getFullYear()) * 12 + next.getMonth() - now.getMonth()
  return Math.abs(fromNow) > MONTHS_AWAY ? null : monthOf(next)
}

/** Returns only the time of day, without the note after it. */
export const bareTime = (time: string) => time.split(' · ', 1)[0] ?? ''

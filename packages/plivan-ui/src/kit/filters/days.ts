import { isolateRtlDate } from '../../lib/dates.ts'
import { DAY } from '../../lib/times.ts'

/** Days are strings such as "2026-11-30", which can be compared and have no time zone. */
export interface DayRange {
  from: string
  to: string
}

const dateOf = (day: string) => new Date(`${day}T00:00:00Z`)
const dayOf = (date: Date) => date.toISOString().slice(0, 10)

export function addDays(day: string, count: number) {
  const date = dateOf(day)
  date.setUTCDate(date.getUTCDate() + count)
  return dayOf(date)
}

/** The same day of another month, or the last day of a month that is too short. */
export function addMonths(day: string, count: number) {
  const date = dateOf(`${day.slice(0, 7)}-01`)
  date.setUTCMonth(date.getUTCMonth() + count + 1, 0)
  const last = dayOf(date)
  const same = `${last.slice(0, 7)}${day.slice(7)}`
  return same < last ? same : last
}

export const sameMonth = (a: string, b: string) => a.slice(0, 7) === b.slice(0, 7)

/** The number of days since Monday, which is 0 for a Monday. */
export const daysSinceMonday = (day: string) => (dateOf(day).getUTCDay() + 6) % 7

/** Always returns six weeks, so that the calendar has the same height for every month. */
export function weeksOf(day: string) {
  const first = `${day.slice(0, 7)}-01`
  const monday = addDays(first, -daysSinceMonday(first))
  return Array.from({ length: 6 }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => addDays(monday, week * 7 + weekday)),
  )
}

export const rangeOf = (a: string, b: string): DayRange =>
  a < b ? { from: a, to: b } : { from: b, to: a }

export const daysIn = ({ from, to }: DayRange) =>
  Math.round((dateOf(to).getTime() - dateOf(from).getTime()) / DAY) + 1

/** Formats a range in the operator's locale, such as "Nov 2 – 11". */
export const rangeWords = ({ from, to }: DayRange) =>
  isolateRtlDate(
    new Intl.DateTimeFormat(undefined, {
      month: 'short',
      day: 'numeric',
      timeZone: 'UTC',
    }).formatRange(dateOf(from), dateOf(to)),
  )

export const monthWords = (day: string) =>
  dateOf(day).toLocaleDateString(undefined, { month: 'long', year: 'numeric', timeZone: 'UTC' })

export const dayWords = (day: string) =>
  dateOf(day).toLocaleDateString(undefined, { dateStyle: 'full', timeZone: 'UTC' })

import { type AccountClock, addDays, daysBetween } from './account-clock.ts'

/** A period of days in an account, including the first and the last day. */
export interface DayWindow {
  since: string
  until: string
  /** How many hours of the last day count, such as 9.5. If omitted, the whole day counts. */
  untilHour?: number
}

interface AskedWindows extends DayWindow {
  previous: DayWindow
  /** Whether the figures are by hour instead of by day. */
  hourly: boolean
}

/** Matches the names of ranges: "today", "yesterday", "last_7d", "last_7d_and_today". */
export const RANGE = /^(?:today|yesterday|last_[1-9]\d{0,2}d(?:_and_today)?)$/

/** Writes any period in the format of a range. Only answers to questions use such ranges. */
export const rangeOf = ({ since, until, untilHour }: DayWindow) =>
  `${since}..${until}${untilHour === undefined ? '' : `T${untilHour}`}`
const BETWEEN = /^(\d{4}-\d\d-\d\d)\.\.(\d{4}-\d\d-\d\d)(?:T([\d.]+))?$/

/**
 * Returns the days that a range covers, and those to compare them with. "last_7d" ends yesterday,
 * so that no day counts twice when "today" is shown as well. "last_7d_and_today" includes today,
 * and is only used by this service itself.
 */
export function windowsOf(
  range: string,
  compare: 'period' | 'week',
  clock: AccountClock,
  now: number,
): AskedWindows {
  const today = clock.dayAt(now)
  const [, first, last, hour] = BETWEEN.exec(range) ?? []
  const until = last ?? (range.endsWith('today') ? today : addDays(today, -1))
  const days = first
    ? daysBetween(first, until).length
    : Number(/\d+/.exec(range)?.[0] ?? 1) + (range.endsWith('_and_today') ? 1 : 0)
  const since = first ?? addDays(until, 1 - days)
  const shift = compare === 'week' ? -7 : -days
  return {
    since,
    until,
    ...(hour && { untilHour: Number(hour) }),
    previous: { since: addDays(since, shift), until: addDays(until, shift) },
    hourly: range === 'today' || range === 'yesterday',
  }
}

import { type AccountClock, addDays } from './account-clock.ts'

/** Days of an account, from the first to the last. */
export interface DayWindow {
  since: string
  until: string
}

export interface AskedWindows extends DayWindow {
  previous: DayWindow
  /** The figures are by hour, not by day. */
  hourly: boolean
}

/**
 * The days that a range covers, and those to compare them with. "last_7d" ends yesterday: whoever
 * reads it beside "today" counts no day twice. "last_7d_and_today" holds both; only this service
 * itself asks for such days.
 */
export function windowsOf(
  range: string,
  compare: 'period' | 'week',
  clock: AccountClock,
  now: number,
): AskedWindows {
  const today = clock.dayAt(now)
  const until = range.endsWith('today') ? today : addDays(today, -1)
  const days = Number(/\d+/.exec(range)?.[0] ?? 1) + (range.endsWith('_and_today') ? 1 : 0)
  const since = addDays(until, 1 - days)
  const shift = compare === 'week' ? -7 : -days
  return {
    since,
    until,
    previous: { since: addDays(since, shift), until: addDays(until, shift) },
    hourly: range === 'today' || range === 'yesterday',
  }
}

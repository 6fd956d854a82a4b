const DAY_MS = 24 * 60 * 60_000

const clocks = new Map<string, AccountClock>()

export type AccountClock = ReturnType<typeof createClock>

/** Returns the calendar of an ad account, whose days begin at midnight in its own time zone. */
export function clockIn(timeZone: string) {
  const clock = clocks.get(timeZone) ?? createClock(timeZone)
  clocks.set(timeZone, clock)
  return clock
}

function createClock(timeZone: string) {
  const formatter = new Intl.DateTimeFormat('en-US', {
    timeZone,
    hourCycle: 'h23',
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
  })
  const starts = new Map<string, number>()

  /** Returns the account's local time, expressed as if it were UTC. */
  function shownAt(time: number) {
    const { year, month, day, hour, minute } = Object.fromEntries(
      formatter.formatToParts(time).map(({ type, value }) => [type, Number(value)]),
    )
    return Date.UTC(year ?? 0, (month ?? 1) - 1, day, hour, minute)
  }

  function findStart(day: string) {
    const wanted = Date.parse(day)
    // Corrects the first guess if a clock change lies between midnight in UTC and midnight in the
    // account's time zone.
    const near = wanted - (shownAt(wanted) - wanted)
    return near - (shownAt(near) - wanted)
  }

  return {
    timeZone,
    /** Returns the day at a given time, such as "2026-03-10". */
    dayAt: (time: number) => dayText(shownAt(time)),
    hourAt: (time: number) => new Date(shownAt(time)).getUTCHours(),
    /** Returns the time at which a day begins. */
    startOf(day: string) {
      const start = starts.get(day) ?? findStart(day)
      starts.set(day, start)
      return start
    },
  }
}

const dayText = (time: number) => new Date(time).toISOString().slice(0, 10)

export const addDays = (day: string, days: number) => dayText(Date.parse(day) + days * DAY_MS)

/** Returns all days from the first to the last. */
export function daysBetween(since: string, until: string) {
  const count = (Date.parse(until) - Date.parse(since)) / DAY_MS + 1
  return Array.from({ length: count }, (_, at) => addDays(since, at))
}

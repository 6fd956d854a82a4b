import { DAY } from '../../lib/times.ts'

/** Used until an answer contains the account's time zone. */
export const META_DEFAULT_TIME_ZONE = 'UTC'

const clocks = new Map<string, Intl.DateTimeFormat>()

/** Cached, because creating a format takes longer than using it. */
function clockOf(timeZone: string) {
  const clock = clocks.get(timeZone) ?? createClock(timeZone)
  clocks.set(timeZone, clock)
  return clock
}

function createClock(timeZone: string): Intl.DateTimeFormat {
  const parts = { year: 'numeric', month: '2-digit', day: '2-digit' } as const
  const time = { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' } as const
  try {
    return new Intl.DateTimeFormat('en-US', { ...parts, ...time, timeZone })
  } catch {
    // This computer does not know the time zone.
    return createClock('UTC')
  }
}

/** The calendar day ("2026-03-10"), hour and minute in the ad account. */
export function accountClock(now: Date, timeZone = META_DEFAULT_TIME_ZONE) {
  const parts = clockOf(timeZone).formatToParts(now)
  const part = (wanted: string) => parts.find(({ type }) => type === wanted)?.value ?? ''
  return {
    day: `${part('year')}-${part('month')}-${part('day')}`,
    // Some platforms write midnight as 24.
    hour: Number(part('hour')) % 24,
    minute: Number(part('minute')),
  }
}

export const addDays = (day: string, days: number) =>
  new Date(Date.parse(day) + days * DAY).toISOString().slice(0, 10)

/** The number of days from `since` to `at`, which may include a time. */
export const daysSince = (since: string, at: string) =>
  (Date.parse(at.slice(0, 10)) - Date.parse(since)) / DAY

/** Local midnight of an account's day, for formatting it in the operator's language. */
export const localDay = (day: string) => new Date(`${day}T00:00`)

import { isoDate, monthDay } from '../../lib/dates.ts'

/** The day that many days after the given one, or before it. */
export const dayFrom = (now: Date, days: number) =>
  new Date(now.getFullYear(), now.getMonth(), now.getDate() + days)

/** The same day as "Nov 30" and as "2026-11-30". */
export const md = (now: Date, days: number) => monthDay(dayFrom(now, days))
export const iso = (now: Date, days: number) => isoDate(dayFrom(now, days))

/** How records say the day that they began. */
export const sinceDay = (day: Date) => ({ since: monthDay(day), sinceIso: isoDate(day) })

export const giftSeasonStart = (now: Date) => dayFrom(now, -18)

/** The life of the ad that shows the coasters on a table. */
export const tableSceneDays = (now: Date) => ({
  published: dayFrom(now, -16),
  paused: dayFrom(now, -6),
})

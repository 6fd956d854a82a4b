import { isoDate, monthDay } from '../../lib/dates.ts'

/** The day that is `days` after `now`, or before it if negative. */
export const dayFrom = (now: Date, days: number) =>
  new Date(now.getFullYear(), now.getMonth(), now.getDate() + days)

/** The result of `dayFrom` as "Nov 30". `iso` returns it as "2026-11-30". */
export const md = (now: Date, days: number) => monthDay(dayFrom(now, days))
export const iso = (now: Date, days: number) => isoDate(dayFrom(now, days))

/** The start date in the two formats that records store. */
export const sinceDay = (day: Date) => ({ since: monthDay(day), sinceIso: isoDate(day) })

export const giftSeasonStart = (now: Date) => dayFrom(now, -18)

/** When the ad that shows the coasters on a table was published and paused. */
export const tableSceneDays = (now: Date) => ({
  published: dayFrom(now, -16),
  paused: dayFrom(now, -6),
})

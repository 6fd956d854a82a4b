import { serverTime } from '../../core/transport/server-clock.ts'
import { isoDate } from '../../lib/dates.ts'

/** The time by the server's clock, because members compare stored times with their own. */
export const sharedNow = () => new Date(serverTime())

/** The operator's current day as an ISO date. These strings sort by date. */
export const todayIso = (now = sharedNow()) => isoDate(now)

export const tomorrowIso = (now = sharedNow()) =>
  isoDate(new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1))

export const isOnDay = (at: string | undefined, day: string) =>
  at !== undefined && isoDate(new Date(at)) === day

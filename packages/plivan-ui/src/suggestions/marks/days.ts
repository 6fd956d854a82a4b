import { serverTime } from '../../core/transport/server-clock.ts'
import { isoDate } from '../../lib/dates.ts'

/** The present moment. Other members compare what is noted of it with their own. */
export const sharedNow = () => new Date(serverTime())

/** Days are compared as texts, whose order is that of the dates. They are the operator's. */
export const todayIso = (now = sharedNow()) => isoDate(now)

export const tomorrowIso = (now = sharedNow()) =>
  isoDate(new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1))

export const isOnDay = (at: string | undefined, day: string) =>
  at !== undefined && isoDate(new Date(at)) === day

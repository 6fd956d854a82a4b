import { isoDate } from '../../lib/dates.ts'

/** Days are compared as texts, whose order is that of the dates. They are the operator's. */
export const todayIso = (now = new Date()) => isoDate(now)

export const tomorrowIso = (now = new Date()) =>
  isoDate(new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1))

export const isOnDay = (at: string | undefined, day: string) =>
  at !== undefined && isoDate(new Date(at)) === day

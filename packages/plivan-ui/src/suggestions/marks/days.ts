import { isoDate } from '../../lib/dates.ts'
import { pad2 } from '../../lib/words.ts'

/** Days are compared as texts, whose order is that of the dates. They are the operator's. */
export const todayIso = (now = new Date()) => isoDate(now)

export const tomorrowIso = (now = new Date()) =>
  isoDate(new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1))

/** "7:02" */
export const clockLabel = (time: Date) => `${time.getHours()}:${pad2(time.getMinutes())}`

export const isOnDay = (at: string | undefined, day: string) =>
  at !== undefined && isoDate(new Date(at)) === day

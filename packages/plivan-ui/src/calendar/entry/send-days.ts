import type { DateKey } from '../month/calendar-item.ts'
import { formatCalendarDate, nextThursday, nextTuesday } from '../month/dates.ts'

/** Shown as the time of something that is sent immediately. */
export const RIGHT_AWAY = 'Right away'
/** The time at which most people read and scroll. */
export const EVENING = '6:00 pm'

/** The next two evenings that are best for a send. */
export const nextSendDays = (now: Date) => ({
  tuesday: nextTuesday(now),
  thursday: nextThursday(now),
})

/** The time of a send, as the calendar reads it: "Tue, Oct 6 · 6:00 pm". */
export const sendSlot = (day: DateKey) => `${formatCalendarDate(day)} · ${EVENING}`

/** "Tuesday, October 6" */
export const dayLabel = (day: DateKey) => formatCalendarDate(day, 'long')

import { isoDate } from '../../lib/dates.ts'
import { CALENDAR_COPY } from '../calendar-copy.ts'
import type { BestTime, CalendarItem } from './calendar-item.ts'
import { bareTime, formatCalendarDate } from './dates.ts'
import { calendarBadge, calendarIcon, calendarTone } from './item-look.ts'

interface Items {
  items: readonly CalendarItem[]
}

const joined = (...parts: string[]) => parts.filter(Boolean).join(' · ')

/** Returns the items from today on, earliest first. */
export const upcomingRows = ({ items }: Items, now: Date) =>
  items
    .filter(({ d }) => d >= isoDate(now))
    .toSorted((a, b) => a.d.localeCompare(b.d))
    .map((item) => ({
      item,
      day: formatCalendarDate(item.d, 'day'),
      sub: joined(formatCalendarDate(item.d, 'weekday'), bareTime(item.time)),
      tone: calendarTone(item),
      ico: calendarIcon(item),
      badge: calendarBadge(item),
    }))

export type UpcomingRow = ReturnType<typeof upcomingRows>[number]

export const upcomingMeta = (rows: readonly UpcomingRow[]) => CALENDAR_COPY.list.meta(rows.length)

const sendsOf = (items: readonly CalendarItem[]) => items.filter(({ kind }) => kind === 'send')

/** Returns the sends, newest first. */
export const sendRows = ({ items }: Items) =>
  sendsOf(items)
    .toSorted((a, b) => b.d.localeCompare(a.d))
    .map((item) => ({
      item,
      ico: calendarIcon(item),
      sub: joined(formatCalendarDate(item.d), bareTime(item.time), item.sub),
      result: item.result,
      badge: calendarBadge(item),
    }))

export type SendRow = ReturnType<typeof sendRows>[number]

export function sendsMeta({ items }: Items) {
  const sends = sendsOf(items)
  const countOf = (...statuses: string[]) =>
    sends.filter(({ status }) => statuses.includes(status)).length
  return CALENDAR_COPY.sends.meta(
    countOf('scheduled'),
    countOf('draft', 'planned'),
    countOf('sent'),
  )
}

/** Returns the bars of the best times. Their widths are percentages of the longest bar. */
export function bestTimeRows(times: readonly BestTime[]) {
  const most = Math.max(...times.map(({ opened }) => opened))
  return times.map(({ label, opened }) => ({
    label,
    opened,
    best: opened === most,
    width: most > 0 ? Math.round((100 * opened) / most) : 0,
  }))
}

export type BestTimeRow = ReturnType<typeof bestTimeRows>[number]

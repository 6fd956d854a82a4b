import './entry/calendar.ts'
import { useAdapter, useAdapterSnapshot } from '../core/adapters/use-adapter.ts'
import { useTickingClock } from '../data/entry/page-clock.ts'
import { isoDate } from '../lib/dates.ts'
import { calendarDetail } from './month/calendar-detail.ts'
import { calendarMonth } from './month/calendar-month.ts'
import { monthAway } from './month/dates.ts'
import { bestTimeRows, sendRows, sendsMeta, upcomingRows } from './month/rows.ts'
import { tentpoleCards } from './month/tentpoles.ts'

/** Returns the data for the calendar page, and updates "today" at midnight. */
export function useCalendar() {
  const adapter = useAdapter('calendar')
  const snapshot = useAdapterSnapshot(adapter)
  useTickingClock()

  const { cursor, now } = snapshot
  return {
    ...snapshot,
    adapter,
    today: isoDate(now),
    month: calendarMonth(snapshot, cursor.year, cursor.month, now),
    canGo: {
      back: monthAway(cursor, -1, now) !== null,
      forward: monthAway(cursor, 1, now) !== null,
    },
    upcoming: upcomingRows(snapshot, now),
    tentpoles: tentpoleCards(snapshot, now),
    sends: sendRows(snapshot),
    sendsMeta: sendsMeta(snapshot),
    bestTimes: bestTimeRows(snapshot.bestTimes),
    detail: (itemId: string) => calendarDetail(snapshot, itemId),
  }
}

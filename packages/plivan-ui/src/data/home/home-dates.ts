import type { Insights } from '@plivan/contract/records/insights.ts'
import { isolateRtlDate, monthDay } from '../../lib/dates.ts'
import { DATA_COPY } from '../data-copy.ts'
import { type HomeRange, isOneDay } from '../entry/home-ranges.ts'
import { daysSince, localDay } from '../figures/account-clock.ts'

const COPY = DATA_COPY.home

type Windows = Pick<Insights, 'since' | 'until' | 'previousSince' | 'previousUntil'>

export const weekdayLong = (day: string) =>
  localDay(day).toLocaleDateString('en-US', { weekday: 'long' })

/** "Tue, Dec 22" */
export const dayName = (day: string) =>
  isolateRtlDate(
    localDay(day).toLocaleDateString(undefined, {
      weekday: 'short',
      month: 'short',
      day: 'numeric',
    }),
  )

export const fmtDate = (day: string) => monthDay(localDay(day))

export const periodLabel = (since: string, until: string) => `${fmtDate(since)} – ${fmtDate(until)}`

/** The label of a range: "Today", "Last 30 days". */
export const homeRealWindow = (range: HomeRange, { since, until }: Windows) =>
  isOneDay(range) ? COPY.windows[range] : COPY.windows.days(daysSince(since, until) + 1)

/** Describes the days that the figures cover and the days that they are compared with. */
export function vsLine(range: HomeRange, dates: Windows) {
  const { since, until, previousSince, previousUntil } = dates
  const weekday = weekdayLong(previousUntil)
  if (range === 'today') return COPY.vsToday(weekday)
  if (range === 'yesterday') return COPY.vsYesterday(dayName(until), weekday)
  return COPY.vsDays(periodLabel(since, until), periodLabel(previousSince, previousUntil))
}

/** The short form shown after a change. Begins with "vs ". */
export function vsShort(range: HomeRange, { previousUntil }: Windows) {
  if (range === 'today') return COPY.vsShort.today(weekdayLong(previousUntil))
  if (range === 'yesterday') return COPY.vsShort.yesterday(weekdayLong(previousUntil))
  return COPY.vsShort.days
}

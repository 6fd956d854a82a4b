import { type HomeRange, isOneDay } from '../../data/entry/home-ranges.ts'
import { addDays } from '../../data/figures/account-clock.ts'
import type { AdsRange } from '../../data/figures/filters.ts'
import { periodLabel, vsLine, vsShort } from '../../data/home/home-dates.ts'
import { type HomeMetric, homeDeltaOf } from '../../data/home/home-measures.ts'
import { isoDate } from '../../lib/dates.ts'
import { aggregate, dayValue, mockKpis, type SeriesFigure, TODAY } from './series.ts'

/** The date ranges of Home and the Data page. */
type MockRange = HomeRange | AdsRange

/** The days of the series that a range covers, and the days that it is compared with. */
export function windowOf(range: MockRange, now: Date) {
  if (range === 'today' || range === 'yesterday') {
    const isToday = range === 'today'
    const start = isToday ? TODAY : TODAY - 1
    // A single day is compared with the same weekday a week earlier, which is more meaningful than
    // the day before.
    const hour = isToday ? now.getHours() + now.getMinutes() / 60 : 24
    return { start, before: start - 7, days: 1, hour }
  }
  const days = Number(range)
  const start = TODAY + 1 - days
  return { start, before: start - days, days, hour: null }
}

/** A figure over a range, and over the period that it is compared with. */
function valuesOver(figure: SeriesFigure, range: MockRange, now: Date) {
  const { start, before, days, hour } = windowOf(range, now)
  const over = (first: number) =>
    hour === null ? aggregate(figure, first, days) : dayValue(figure, first, hour)
  return [over(start), over(before)] as const
}

export const valueOver = (figure: SeriesFigure, range: MockRange, now: Date) =>
  valuesOver(figure, range, now)[0] ?? 0

/** The factor that scales 30-day figures to a range. */
export const windowRatio = (range: MockRange, now: Date) =>
  valueOver('sales', range, now) / mockKpis.marketing.fromMarketing

export const homeDelta = (metric: HomeMetric, range: HomeRange, now: Date) =>
  homeDeltaOf(metric, ...valuesOver(metric, range, now))

/** The dates of a range, and of the period that it is compared with. */
export function datesOver(range: MockRange, now: Date) {
  const { start, before, days } = windowOf(range, now)
  const dateOf = (day: number) => addDays(isoDate(now), day - TODAY)
  return {
    since: dateOf(start),
    until: dateOf(start + days - 1),
    previousSince: dateOf(before),
    previousUntil: dateOf(before + days - 1),
  }
}

const PREVIOUS = 'vs previous period'

/** The period that Home's figures cover, and the one that they are compared with. */
export function homeVsLine(range: HomeRange, now: Date) {
  const dates = datesOver(range, now)
  if (isOneDay(range)) return vsLine(range, dates)
  return `${PREVIOUS} · ${periodLabel(dates.previousSince, dates.previousUntil)}`
}

/** The short form, which follows the change of a figure. */
export const homeVsShort = (range: HomeRange, now: Date) =>
  isOneDay(range) ? vsShort(range, datesOver(range, now)) : PREVIOUS

/** The sales of each of the last days, with the first and last date. */
export function salesPerDay(now: Date, days: '7' | '14' | '30' = '14') {
  const { start, days: count } = windowOf(days, now)
  const { since, until } = datesOver(days, now)
  const values = Array.from({ length: count }, (_, at) => dayValue('sales', start + at, 24) ?? 0)
  return { values, since, until }
}

import type { Insights, InsightsPoint } from '@plivan/contract/records/insights.ts'
import { monthDay } from '../../lib/dates.ts'
import { pad2 } from '../../lib/words.ts'
import { DATA_COPY } from '../data-copy.ts'
import { rangeLabel, rangeTitle } from '../entry/range-words.ts'
import { accountClock, addDays, daysSince, localDay } from './account-clock.ts'
import { EMPTY_METRICS } from './empty-insights.ts'
import { type AdsFilters, type AdsRange, adsRangeOf } from './filters.ts'
import { CHART_DEFS, KEY_METRICS, textOf } from './measures.ts'

const COPY = DATA_COPY.chart

export type PerformanceChart = ReturnType<typeof chartOf>

/** Charts one measure over the range, compared with an earlier period. */
export function realChart(
  insights: Insights,
  filters: Pick<AdsFilters, 'metric' | 'compare'>,
  now: Date,
) {
  const { hourly, since, until, totals } = insights
  const measure = measureOf(filters)
  const range = adsRangeOf(insights.range)
  const n = hourly ? HOURS : daysSince(since, until) + 1
  const hour = insights.nowHour ?? accountClock(now, insights.timeZone).hour

  const valuesOf = (points: readonly InsightsPoint[], from: string) => {
    const values = Array.from({ length: n }, () => measure.valueOf(EMPTY_METRICS))
    for (const { at, metrics } of points) {
      const index = hourly ? hourOf(at) : daysSince(from, at)
      if (Number.isInteger(index) && index >= 0 && index < n)
        values[index] = measure.valueOf(metrics)
    }
    return values
  }
  return chartOf({
    ...insights,
    measure,
    range,
    compare: filters.compare,
    total: measure.valueOf(totals),
    cur: valuesOf(insights.series, since),
    prev: valuesOf(insights.previousSeries, insights.previousSince),
    last: range === 'today' ? hour : n - 1,
    note: hourly ? COPY.perHour : '',
  })
}

export const measureOf = ({ metric }: Pick<AdsFilters, 'metric'>) =>
  CHART_DEFS.find(({ id }) => id === metric) ?? KEY_METRICS[0]

interface ChartInput extends Pick<Insights, 'currency' | 'hourly' | 'since' | 'until'> {
  measure: (typeof CHART_DEFS)[number]
  range: AdsRange
  compare: AdsFilters['compare']
  total: number | null
  /** The value at each point, in the range and in the comparison period. */
  cur: readonly (number | null)[]
  prev: readonly (number | null)[]
  /** The index of the last point that is not in the future. */
  last: number
  /** Added to the end of the subtitle. */
  note: string
}

/** Builds the chart of a measure. */
export function chartOf(input: ChartInput) {
  const { measure, range, compare, currency, hourly, since, until, cur, prev, last } = input
  const { label } = DATA_COPY.measures[measure.id]
  const n = cur.length
  const day = (text: string) => monthDay(localDay(text))
  const labels = cur.map((_, at) => (hourly ? `${pad2(at)}:00` : day(addDays(since, at))))
  const top = Math.max(0, ...[...cur.slice(0, last + 1), ...prev].map(Number))
  const max = niceMax(1.05 * top, measure.id === 'purchases')
  const text = (value: number | null | undefined) => textOf(measure, value ?? null, currency)
  const curName = rangeTitle(range)
  const prevName = previousName(range, compare)

  return {
    metric: measure.id,
    label,
    total: text(input.total),
    sub: [label, rangeLabel(range), input.note].filter(Boolean).join(' · '),
    cur,
    prev,
    n,
    last,
    max,
    yTicks: [0, max / 2, max].map((value) => ({ value, label: measure.format(value, currency) })),
    labels,
    xTicks: labels.flatMap((tick, index) =>
      index % stepOf(n, hourly) === 0 ? { index, label: tick } : [],
    ),
    hourly,
    curName,
    prevName,
    tips: labels.map((point, at) => ({
      head: hourly ? `${day(until)} · ${point}` : point,
      cur: at <= last ? text(cur[at]) : '-',
      prev: text(prev[at]),
      has: at <= last,
    })),
    ariaLabel: COPY.name(label, curName, prevName),
  }
}

const HOURS = 24

/** The hour of a time such as "2026-03-10T14:00". */
const hourOf = (at: string) => Number(at.slice(11, 13))

function previousName(range: string, compare: AdsFilters['compare']) {
  if (compare === 'wow') return COPY.lastWeek
  return range === 'today' ? COPY.yesterday : COPY.periodBefore
}

function stepOf(points: number, hourly: boolean) {
  if (hourly) return 3
  if (points > 14) return 5
  return points > 7 ? 2 : 1
}

/** Rounds up to a number whose half is also round, for the axis. For counts the half is whole. */
function niceMax(value: number, isCount: boolean) {
  // The labels of an empty chart must differ in currencies without cents too.
  if (value <= 0) return 2
  if (isCount && value < 10) return 2 * Math.ceil(value / 2)
  const magnitude = 10 ** Math.floor(Math.log10(value))
  const step = [1, 1.2, 1.6, 2, 2.4, 3, 4, 5, 6, 8].find((top) => value <= top * magnitude) ?? 10
  return step * magnitude
}

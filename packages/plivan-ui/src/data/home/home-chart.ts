import type { Insights, InsightsPoint } from '@plivan/contract/records/insights.ts'
import { axisTicks } from '../../kit/charts/chart-axis.ts'
import type { ChartTip } from '../../kit/charts/chart-line-tip.tsx'
import { pad2 } from '../../lib/words.ts'
import { DATA_COPY } from '../data-copy.ts'
import type { HomeRange } from '../entry/home-ranges.ts'
import { accountClock, addDays, daysSince } from '../figures/account-clock.ts'
import { sumMetricRows } from '../figures/breakdown.ts'
import { EMPTY_METRICS } from '../figures/empty-insights.ts'
import { dayName, fmtDate, periodLabel, vsShort } from './home-dates.ts'
import {
  formatHomeMetric,
  type HomeMetric,
  homeDeltaOf,
  homeMetricLabel,
  homeValueOf,
  NONE,
} from './home-measures.ts'

const COPY = DATA_COPY.home

/**
 * The axis maximum of an empty chart. Large enough for the labels to differ when written without
 * cents.
 */
const EMPTY_TOP = 4

type Point = [x: number, value: number | null]

interface Drawing {
  cur: Point[]
  prev: Point[]
  xMax: number
  xTicks: { x: number; label: string; later: boolean }[]
  /** The position of the current time. */
  nowX: number | null
  legend: { cur: string; prev: string }
  tips: (ChartTip & { x: number })[]
}

interface ChartInput {
  insights: Insights
  range: HomeRange
  metric: HomeMetric
  now: Date
}

/** Draws a figure over the range. A single day shows the running total by hour. */
export function realHomeChart({ insights, range, metric, now }: ChartInput) {
  const { currency, hourly, totals, previous, timeZone, since, previousSince } = insights
  const { series, previousSeries } = insights
  // The page's clock changes only every hour, so the figures may be newer.
  const read = new Date(insights.fetchedAt ?? now)
  const clock = accountClock(read > now ? read : now, timeZone)
  const hour = range === 'today' ? clock.hour + clock.minute / 60 : HOURS
  return homeChartOf({
    metric,
    currency,
    dates: insights,
    delta: homeDeltaOf(metric, homeValueOf(metric, totals), homeValueOf(metric, previous)),
    against: vsShort(range, insights),
    ...(hourly
      ? { hour, cur: sumsByHour(series, metric), prev: sumsByHour(previousSeries, metric) }
      : {
          hour: null,
          cur: valuesByDay(series, metric, since),
          prev: valuesByDay(previousSeries, metric, previousSince),
        }),
  })
}

interface HomeLines {
  metric: HomeMetric
  currency: string
  dates: Pick<Insights, 'since' | 'until' | 'previousSince' | 'previousUntil'>
  delta: ReturnType<typeof homeDeltaOf>
  /** The period that the figure is compared with, in words. */
  against: string
  /** For a single day, the current hour, or 24 once the day is over. Null for several days. */
  hour: number | null
  /** The total up to an hour of the day, or the value of a day in the range. */
  cur: (x: number) => number | null
  prev: (x: number) => number | null
}

/** Draws a figure compared with the days before. */
export function homeChartOf({ hour, delta, against, ...lines }: HomeLines) {
  const { metric, currency } = lines
  const drawing = hour === null ? drawDays(lines) : drawDay({ ...lines, hour })
  const top = Math.max(0, ...[...drawing.cur, ...drawing.prev].map(([, value]) => value ?? 0))
  const steps = axisTicks(top || EMPTY_TOP, metric === 'orders')
  return {
    metric,
    title: COPY.overTime(homeMetricLabel(metric)),
    value: formatHomeMetric(metric, delta.cur, currency),
    deltaText: deltaTextOf(delta, against),
    trend: delta.trend,
    hourly: hour !== null,
    ...drawing,
    yTicks: steps.map((value) => ({ value, label: tickLabel(metric, value, currency) })),
    yMax: steps.at(-1) ?? 1,
  }
}

function deltaTextOf({ d, text }: ReturnType<typeof homeDeltaOf>, against: string) {
  if (text === NONE) return ''
  return d === 0 ? `${text} ${against.replace(/^vs /, 'as ')}` : `${text} ${against}`
}

const tickLabel = (metric: HomeMetric, step: number, currency: string) =>
  metric === 'roas' ? `${Math.round(step * 10) / 10}x` : formatHomeMetric(metric, step, currency)

type Lines = Pick<HomeLines, 'metric' | 'currency' | 'dates' | 'cur' | 'prev'>

const HOURS = 24

function drawDay({ metric, currency, dates, hour, cur, prev }: Lines & { hour: number }): Drawing {
  const { until, previousUntil } = dates
  const isLive = hour < HOURS
  const hours = Array.from({ length: HOURS + 1 }, (_, at) => at)
  const isLater = (x: number) => x > hour
  const text = (value: number | null) => formatHomeMetric(metric, value, currency)
  // Includes the part of the current hour that has passed.
  const reached = [...hours.filter((at) => at <= hour), ...(Number.isInteger(hour) ? [] : [hour])]

  return {
    cur: reached.map((x) => [x, cur(x)]),
    prev: hours.map((x) => [x, prev(x)]),
    xMax: HOURS,
    xTicks: hours
      .filter((at) => at % 3 === 0 && at < HOURS)
      .map((x) => ({ x, label: `${pad2(x)}:00`, later: isLater(x) })),
    nowX: isLive ? hour : null,
    legend: { cur: isLive ? COPY.todaySoFar : dayName(until), prev: dayName(previousUntil) },
    tips: hours.map((x) => ({
      x,
      head: x === HOURS ? COPY.endOfDay : COPY.byHour(`${pad2(x)}:00`),
      cy: isLater(x) ? null : cur(x),
      py: prev(x),
      rows: [
        {
          key: 'cur',
          label: isLive ? COPY.windows.today : dayName(until),
          value: isLater(x) ? NONE : text(cur(x)),
        },
        { key: 'prev', label: dayName(previousUntil), value: text(prev(x)) },
      ],
    })),
  }
}

/** Sums the hours up to any time of the day, including the one that has begun. */
function sumsByHour(points: readonly InsightsPoint[], metric: HomeMetric) {
  const hourOf = ({ at }: InsightsPoint) => Number(at.slice(11, 13))
  const sums = Array.from({ length: HOURS + 1 }, (_, hour) =>
    homeValueOf(
      metric,
      sumMetricRows(points.filter((point) => hourOf(point) < hour).map(({ metrics }) => metrics)),
    ),
  )
  return (hour: number) => sums[Math.ceil(hour)] ?? null
}

function valuesByDay(points: readonly InsightsPoint[], metric: HomeMetric, since: string) {
  const values = new Map(
    points.map(({ at, metrics }) => [daysSince(since, at), homeValueOf(metric, metrics)]),
  )
  // Meta may leave out days without active ads.
  const none = points.length > 0 ? homeValueOf(metric, EMPTY_METRICS) : null
  return (day: number) => values.get(day) ?? none
}

function drawDays({ metric, currency, dates, cur, prev }: Lines): Drawing {
  const { since, until, previousSince, previousUntil } = dates
  const n = daysSince(since, until) + 1
  const days = Array.from({ length: n }, (_, at) => at)
  const text = (value: number | null) => formatHomeMetric(metric, value, currency)

  return {
    cur: days.map((x) => [x, cur(x)]),
    prev: days.map((x) => [x, prev(x)]),
    xMax: Math.max(n - 1, 1),
    xTicks: ticksOf(n).map((x) => ({ x, label: fmtDate(addDays(since, x)), later: false })),
    nowX: null,
    legend: {
      cur: periodLabel(since, until),
      prev: periodLabel(previousSince, previousUntil),
    },
    tips: days.map((x) => ({
      x,
      head: homeMetricLabel(metric),
      cy: cur(x),
      py: prev(x),
      rows: [
        { key: 'cur', label: dayName(addDays(since, x)), value: text(cur(x)) },
        { key: 'prev', label: dayName(addDays(previousSince, x)), value: text(prev(x)) },
      ],
    })),
  }
}

/** The last day also has a tick, unless it would touch the one before it. */
function ticksOf(days: number) {
  const every = tickStep(days)
  const ticks = Array.from({ length: Math.ceil(days / every) }, (_, at) => at * every)
  const last = days - 1
  return last - (ticks.at(-1) ?? 0) >= 0.6 * every ? [...ticks, last] : ticks
}

function tickStep(days: number) {
  if (days > 60) return 15
  return days > 10 ? 5 : 1
}

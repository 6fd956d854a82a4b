import type { Insights, InsightsPoint } from '@plivan/contract/records/insights.ts'
import { axisTicks } from '../../kit/charts/chart-axis.ts'
import type { ChartTip } from '../../kit/charts/chart-line-tip.tsx'
import { pad2 } from '../../lib/words.ts'
import { DATA_COPY } from '../data-copy.ts'
import type { HomeRange } from '../entry/home-ranges.ts'
import { accountClock, addDays, daysSince } from '../figures/account-clock.ts'
import { sumMetricRows } from '../figures/breakdown.ts'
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

/** Up to here the steps of a chart without values differ also without cents. */
const EMPTY_TOP = 4

type Point = [x: number, value: number | null]

interface Drawing {
  cur: Point[]
  prev: Point[]
  xMax: number
  xTicks: { x: number; label: string; later: boolean }[]
  /** The present moment. */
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

/** A figure over the range. One day is drawn as it adds up, hour by hour. */
export function realHomeChart(input: ChartInput) {
  const { insights, range, metric } = input
  const { currency, hourly, totals, previous } = insights
  const drawing = hourly ? drawDay(input) : drawDays(input)
  const delta = homeDeltaOf(metric, homeValueOf(metric, totals), homeValueOf(metric, previous))
  const top = Math.max(0, ...[...drawing.cur, ...drawing.prev].map(([, value]) => value ?? 0))
  const steps = axisTicks(top || EMPTY_TOP, metric === 'orders')
  return {
    metric,
    title: COPY.overTime(homeMetricLabel(metric)),
    value: formatHomeMetric(metric, delta.cur, currency),
    deltaText: deltaTextOf(delta, vsShort(range, insights)),
    trend: delta.trend,
    hourly,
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

const HOURS = 24

function drawDay({ insights, range, metric, now }: ChartInput): Drawing {
  const { currency, timeZone, until, previousUntil, series, previousSeries } = insights
  const isLive = range === 'today'
  const clock = accountClock(now, timeZone)
  const time = isLive ? clock.hour + clock.minute / 60 : HOURS
  const hour = Math.floor(time)
  const cur = sumsByHour(series, metric)
  const prev = sumsByHour(previousSeries, metric)
  const hours = Array.from({ length: HOURS + 1 }, (_, at) => at)
  const isLater = (x: number) => isLive && x > time
  const text = (value: number | null | undefined) => formatHomeMetric(metric, value, currency)

  return {
    cur: [
      ...hours.filter((at) => at <= hour).map((at): Point => [at, cur[at] ?? null]),
      // The running hour counts as far as it has come.
      ...(time > hour ? [[time, cur[hour + 1] ?? null] satisfies Point] : []),
    ],
    prev: hours.map((at) => [at, prev[at] ?? null]),
    xMax: HOURS,
    xTicks: hours
      .filter((at) => at % 3 === 0 && at < HOURS)
      .map((x) => ({ x, label: `${pad2(x)}:00`, later: isLater(x) })),
    nowX: isLive ? time : null,
    legend: { cur: isLive ? COPY.todaySoFar : dayName(until), prev: dayName(previousUntil) },
    tips: hours.map((x) => ({
      x,
      head: x === HOURS ? COPY.endOfDay : COPY.byHour(`${pad2(x)}:00`),
      cy: isLater(x) ? null : (cur[x] ?? null),
      py: prev[x] ?? null,
      rows: [
        {
          key: 'cur',
          label: isLive ? COPY.windows.today : dayName(until),
          value: isLater(x) ? NONE : text(cur[x]),
        },
        { key: 'prev', label: dayName(previousUntil), value: text(prev[x]) },
      ],
    })),
  }
}

/** At each hour from 0 to 24, what the hours before it come to. */
function sumsByHour(points: readonly InsightsPoint[], metric: HomeMetric) {
  const hourOf = ({ at }: InsightsPoint) => Number(at.slice(11, 13))
  return Array.from({ length: HOURS + 1 }, (_, hour) =>
    homeValueOf(
      metric,
      sumMetricRows(points.filter((point) => hourOf(point) < hour).map(({ metrics }) => metrics)),
    ),
  )
}

function drawDays({ insights, metric }: ChartInput): Drawing {
  const { currency, since, until, previousSince, previousUntil, series, previousSeries } = insights
  const n = daysSince(since, until) + 1
  const days = Array.from({ length: n }, (_, at) => at)
  const valuesOf = (points: readonly InsightsPoint[], from: string) =>
    new Map(points.map(({ at, metrics }) => [daysSince(from, at), homeValueOf(metric, metrics)]))
  const cur = valuesOf(series, since)
  const prev = valuesOf(previousSeries, previousSince)
  const text = (value: number | null | undefined) => formatHomeMetric(metric, value, currency)

  return {
    cur: days.map((x) => [x, cur.get(x) ?? null]),
    prev: days.map((x) => [x, prev.get(x) ?? null]),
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
      cy: cur.get(x) ?? null,
      py: prev.get(x) ?? null,
      rows: [
        { key: 'cur', label: dayName(addDays(since, x)), value: text(cur.get(x)) },
        { key: 'prev', label: dayName(addDays(previousSince, x)), value: text(prev.get(x)) },
      ],
    })),
  }
}

/** The last day has one too, unless it would touch the tick before it. */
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

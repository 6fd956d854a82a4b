import { chartOf, measureOf } from '../../data/figures/chart.ts'
import type { AdsFilters } from '../../data/figures/filters.ts'
import type { MockAccount } from '../campaigns/campaigns-store.ts'
import { intSeries, shape, sumOf } from '../figures/draws.ts'
import { datesOver } from '../figures/windows.ts'
import { CHANGES } from './changes.ts'
import { filteredTotals } from './totals.ts'

/** How much the points of a line vary. */
const NOISE = 0.25

/** The chart of a figure over a range, whose points match the total on the page. */
export function adsChart(account: MockAccount, filters: AdsFilters, now: Date) {
  const { range, compare } = filters
  const measure = measureOf(filters)
  const hourly = range === 'today' || range === 'yesterday'
  const count = hourly ? 24 : Number(range)
  const last = range === 'today' ? now.getHours() : count - 1
  const total = measure.valueOf(filteredTotals(account, filters, now)) ?? 0
  const line = { count, last, hourly, isSum: measure.id !== 'roas' }
  const values = (seed: number, target: number) =>
    measure.id === 'purchases'
      ? wholeLine({ ...line, seed, target: Math.round(target) })
      : lineOf({ ...line, seed, target })
  return chartOf({
    measure,
    range,
    compare,
    currency: 'USD',
    hourly,
    ...datesOver(range, now),
    total,
    cur: values(11, total),
    prev: values(29, total / (1 + CHANGES[measure.id])),
    last,
    note: '',
  })
}

interface Line {
  seed: number
  /** The number of points. `last` is the index of the latest point that is not in the future. */
  count: number
  last: number
  hourly: boolean
  /** Whether the points add up to `target`. Otherwise `target` is their average. */
  isSum: boolean
  target: number
}

/** For a sum over one day, each hour includes the earlier ones. */
function lineOf({ seed, count, last, hourly, isSum, target }: Line) {
  const drawn = shape(seed, count, NOISE)
  const soFar = sumOf(drawn.slice(0, last + 1))
  const fitted = drawn.map((value) => (value * target * (isSum ? 1 : last + 1)) / soFar)
  return isSum && hourly ? fitted.map((_, at) => sumOf(fitted.slice(0, at + 1))) : fitted
}

const wholeLine = (line: Line) =>
  line.hourly
    ? lineOf(line).map(Math.round)
    : intSeries(shape(line.seed, line.count, NOISE), line.target)

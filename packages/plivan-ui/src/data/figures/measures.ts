import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { fx, money2, num, pct, usd } from '../../lib/figures.ts'
import { DATA_COPY } from '../data-copy.ts'

export interface Measure {
  id: keyof typeof DATA_COPY.measures
  /** Null if there is nothing to divide by, such as the cost per purchase without purchases. */
  valueOf: (metrics: MetaMetrics) => number | null
  format: (value: number, currency: string) => string
  /** The direction that counts as an improvement. */
  good: 'up' | 'down'
}

const ratio = (part: number, whole: number) => (whole > 0 ? part / whole : null)

/** The return on ad spend, or Meta's own figure when it cannot be computed. */
export const roasOf = ({ spend, purchaseValue, roas }: MetaMetrics) =>
  ratio(purchaseValue, spend) ?? roas ?? null

/** The key figures, in display order. */
export const KEY_METRICS = [
  { id: 'sales', valueOf: ({ purchaseValue }) => purchaseValue, format: usd, good: 'up' },
  { id: 'spend', valueOf: ({ spend }) => spend, format: usd, good: 'down' },
  { id: 'roas', valueOf: roasOf, format: fx, good: 'up' },
  { id: 'purchases', valueOf: ({ purchases }) => purchases, format: num, good: 'up' },
  {
    id: 'cpa',
    valueOf: ({ spend, purchases }) => ratio(spend, purchases),
    format: money2,
    good: 'down',
  },
  {
    id: 'cpm',
    valueOf: ({ cpm, spend, impressions }) => cpm ?? ratio(spend * 1000, impressions),
    format: money2,
    good: 'down',
  },
  {
    id: 'ctr',
    valueOf: ({ ctr, clicks, impressions }) => ctr ?? ratio(clicks * 100, impressions),
    format: pct,
    good: 'up',
  },
] as const satisfies readonly Measure[]

/** The key figures that the chart can draw. */
export const CHART_DEFS: readonly Measure[] = KEY_METRICS.slice(0, 4)

export const isChartMetric = (id: string) => CHART_DEFS.some((measure) => measure.id === id)

export const textOf = ({ format }: Measure, value: number | null, currency: string) =>
  value === null ? '-' : format(value, currency)

/**
 * Returns the change relative to the earlier value. Null if a value is missing or the earlier one
 * is 0.
 */
export function deltaOf(now: number | null, before: number | null) {
  if (now === null || before === null || before === 0) return null
  return (now - before) / before
}

/** "12%" */
export const shareText = (share: number) => `${Math.round(Math.abs(share) * 100)}%`

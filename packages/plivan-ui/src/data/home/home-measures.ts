import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { fx, money2, moneyText, num } from '../../lib/figures.ts'
import { DATA_COPY } from '../data-copy.ts'
import { roasOf } from '../figures/measures.ts'

/** The figures of Home, in the order of its tiles. */
export const HOME_METRICS = ['sales', 'orders', 'spend', 'roas', 'cpo'] as const
export type HomeMetric = (typeof HOME_METRICS)[number]

/** Shown for a missing value. */
export const NONE = '-'

interface HomeMeasure {
  valueOf: (metrics: MetaMetrics) => number | null
  /** The format of the change: in percent, as a whole number, or with one decimal. */
  delta: 'pct' | 'abs' | 'times'
  /** True if a lower value is better. */
  invert?: boolean
  format: (value: number, currency: string) => string
}

const wholeMoney = (value: number, currency: string) => moneyText(Math.round(value), currency)

const METRICS: Record<HomeMetric, HomeMeasure> = {
  sales: { valueOf: ({ purchaseValue }) => purchaseValue, delta: 'pct', format: wholeMoney },
  orders: { valueOf: ({ purchases }) => purchases, delta: 'abs', format: num },
  spend: { valueOf: ({ spend }) => spend, delta: 'pct', invert: true, format: wholeMoney },
  roas: { valueOf: roasOf, delta: 'times', format: fx },
  cpo: {
    valueOf: ({ spend, purchases }) => (purchases > 0 ? spend / purchases : null),
    delta: 'pct',
    invert: true,
    format: money2,
  },
}

export const homeMetricLabel = (metric: HomeMetric) => DATA_COPY.home.measures[metric].label

export const homeValueOf = (metric: HomeMetric, metrics: MetaMetrics) =>
  METRICS[metric].valueOf(metrics)

export const formatHomeMetric = (
  metric: HomeMetric,
  value: number | null | undefined,
  currency: string,
) => (value == null ? NONE : METRICS[metric].format(value, currency))

export interface HomeDelta {
  cur: number | null
  prev: number | null
  /** 0 for no change. */
  d: number
  /** An arrow and the size of the change. */
  text: string
  trend: 'good' | 'bad' | ''
}

/** Returns the change of a figure. */
export function homeDeltaOf(
  metric: HomeMetric,
  cur: number | null,
  prev: number | null,
): HomeDelta {
  if (cur === null || prev === null) return { cur, prev, d: 0, text: NONE, trend: '' }
  const { delta, invert = false } = METRICS[metric]
  const { d, size } = CHANGES[delta](cur, prev)
  if (d === 0) return { cur, prev, d, text: DATA_COPY.same, trend: '' }
  const trend = d > 0 === invert ? 'bad' : 'good'
  return { cur, prev, d, text: `${d > 0 ? '↑' : '↓'} ${size}`, trend }
}

const CHANGES: Record<
  HomeMeasure['delta'],
  (cur: number, prev: number) => { d: number; size: string }
> = {
  pct(cur, prev) {
    if (prev === 0) return { d: cur === 0 ? 0 : 1, size: DATA_COPY.home.fromNothing }
    const d = (cur - prev) / prev
    // Rounds halves up: a fall of 12.5 % reads 12, a rise of 12.5 % reads 13.
    return { d: Math.abs(d) < 0.005 ? 0 : d, size: `${Math.abs(Math.round(toPercent(d)))}%` }
  },
  abs(cur, prev) {
    const d = Math.round(cur - prev)
    return { d, size: num(Math.abs(d)) }
  },
  times(cur, prev) {
    const d = Math.round(Number(((cur - prev) * 10).toFixed(6))) / 10
    return { d, size: `${Math.abs(d).toFixed(1)}×` }
  },
}

/** Rounds off floating-point errors, which could bring 0.125 × 100 below 12.5. */
const toPercent = (share: number) => Number((share * 100).toFixed(6))

import { monthDay } from '../../../lib/dates.ts'
import { decimalsOf } from '../../../lib/figures.ts'
import { INSIGHTS_COPY as COPY } from './insights-copy.ts'
import type { MetaAdRow } from './meta-ads.ts'

const MONEY: ReadonlySet<string> = new Set([
  'spend',
  'purchase_value',
  'cost_per_purchase',
  'cpc',
  'cpm',
])
const PERCENT: ReadonlySet<string> = new Set(['ctr', 'conversion_rate'])
const RATIO: ReadonlySet<string> = new Set(['roas', 'frequency'])

/**
 * The order in which a table shows these figures. Others follow in the order in which the service
 * sends them.
 */
const METRIC_ORDER = [
  'purchases',
  'cost_per_purchase',
  'roas',
  'spend',
  'purchase_value',
  'ctr',
  'clicks',
  'impressions',
]

/** The figures that at least one ad has. The figure by which the ads are ranked comes first. */
export function metricColumns(rows: readonly MetaAdRow[], ranking: string | null) {
  const present = new Set(
    rows.flatMap(({ metrics }) => Object.keys(metrics).filter((name) => metrics[name] != null)),
  )
  const first = ranking !== null && present.has(ranking) ? [ranking] : []
  const known = METRIC_ORDER.filter((name) => present.has(name))
  return [...new Set([...first, ...known, ...present])]
}

/** The label of a figure, with the currency of the account if it is an amount. */
export function metricLabel(name: string, currency: string | null) {
  const label = COPY.metric(name)
  return currency !== null && MONEY.has(name) ? COPY.amount(label, currency) : label
}

/** Uses the number format of this computer. The label names the currency. */
export function formatMetric(name: string, value: number | null, currency: string | null) {
  if (value === null) return '-'
  const decimals = decimalsOf(currency)
  if (MONEY.has(name)) return written(value, decimals, decimals)
  if (PERCENT.has(name)) return `${written(value, 0, 2)}%`
  return RATIO.has(name) ? `${written(value, 0, 2)}×` : written(value, 0, 0)
}

const written = (value: number, minimumFractionDigits: number, maximumFractionDigits: number) =>
  value.toLocaleString(undefined, { minimumFractionDigits, maximumFractionDigits })

const BARE_DAY = /^(\d{4})-(\d{2})-(\d{2})$/

/** "Mar 5", or an empty string if the text is not a date. */
export function formatTaskDay(text: string) {
  const [, year, month, day] = BARE_DAY.exec(text) ?? []
  // JavaScript reads a date without a time as midnight in UTC, which is the previous day in the
  // Americas.
  const date = day ? new Date(Number(year), Number(month) - 1, Number(day)) : new Date(text)
  const isReal = day ? date.getDate() === Number(day) : !Number.isNaN(date.getTime())
  return isReal ? monthDay(date) : ''
}

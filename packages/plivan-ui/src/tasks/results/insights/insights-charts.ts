import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { SavedChart } from '../../../data/entry/save-charts.ts'
import { numberOf, textOf } from '../../../work/results/json-fields.ts'
import { INSIGHTS_COPY } from './insights-copy.ts'
import { metaAdRows } from './meta-ads.ts'
import { formatMetric, formatTaskDay, metricColumns, metricLabel } from './metrics.ts'

const COPY = INSIGHTS_COPY.charts

/** Figures that get a chart in addition to the one by which the ads are ranked. */
const BAR_METRICS = ['purchases', 'roas']
const BARS_MAX = 5
const TABLE_MAX = 8

/**
 * Turns an answer about the account's ads into charts: first the ads by their main figures, then a
 * table of all figures.
 */
export function metaInsightsCharts(result: JsonObject): SavedChart[] {
  const rows = metaAdRows(result)
  if (rows.length === 0) return []
  const ranking = textOf(result.metric)
  const currency = textOf(result.currency)
  const columns = metricColumns(rows, ranking)
  const label = (metric: string) => metricLabel(metric, currency)
  const dayOf = (day: string | null) => formatTaskDay(day ?? '')
  const considered = numberOf(result.considered) ?? rows.length
  const period = COPY.period(considered, dayOf(textOf(result.since)), dayOf(textOf(result.until)))

  const bars = [...new Set([ranking, ...BAR_METRICS])].flatMap((metric): SavedChart[] => {
    if (metric === null || !columns.includes(metric)) return []
    const best = rows
      .flatMap(({ name, metrics }) => {
        const value = metrics[metric]
        return value == null
          ? []
          : { label: name, value, text: formatMetric(metric, value, currency) }
      })
      .toSorted((a, b) => b.value - a.value)
      .slice(0, BARS_MAX)
    const [top] = best
    if (!top) return []
    return [
      {
        title: COPY.byAd(label(metric)),
        chart: { kind: 'hbars', rank: true, rows: best },
        bullets: [COPY.top(top.label, top.text), period],
      },
    ]
  })

  const table: SavedChart = {
    title: COPY.table(rows.length, ranking === null ? null : label(ranking)),
    chart: {
      kind: 'table',
      columns: [INSIGHTS_COPY.ad, ...columns.map(label)],
      rows: rows
        .slice(0, TABLE_MAX)
        .map(({ name, metrics }) => [
          name,
          ...columns.map((metric) => formatMetric(metric, metrics[metric] ?? null, currency)),
        ]),
    },
    bullets: [period],
  }
  return [...bars, table]
}

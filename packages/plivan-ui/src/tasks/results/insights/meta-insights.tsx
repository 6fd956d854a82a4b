import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { useState } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { RankedBars } from '../../../kit/charts/chart-ranked-bars.tsx'
import { KpiStrip, KpiStripItem } from '../../../kit/charts/kpi-strip.tsx'
import { numberOf, textOf } from '../../../work/results/json-fields.ts'
import { INSIGHTS_COPY as COPY } from './insights-copy.ts'
import { MetaAdsTable } from './meta-ads-table.tsx'
import { type MetaAdRow, metaAdRows } from './meta-ads.ts'
import { costPerOrder, metaTotals } from './meta-totals.ts'
import { formatMetric, formatTaskDay, metricColumns, metricLabel } from './metrics.ts'

/** The best ads answer most questions. The rest are shown on request. */
const ROWS_SHOWN = 5

/** The answer to a question about the account's ads: which of them did best, and their figures. */
export function MetaInsights({ result }: { result: JsonObject }) {
  const [isWhole, setIsWhole] = useState(false)
  const rows = metaAdRows(result)
  const shown = isWhole ? rows : rows.slice(0, ROWS_SHOWN)
  const ranking = textOf(result.metric)
  const currency = textOf(result.currency)
  const dayOf = (day: string | null) => formatTaskDay(day ?? '') || '-'
  return (
    <div
      data-slot="meta-insights"
      className="min-w-0 divide-y divide-line-1 overflow-hidden rounded-14 bg-bg-3 shadow-card [--surface:var(--color-bg-3)]"
    >
      {rows.length > 0 && <MetaBoard rows={rows} maxBars={shown.length} currency={currency} />}
      <div>
        <p className="px-5 pt-4 text-12 text-ink-3">
          {COPY.summary(
            rows.length,
            numberOf(result.considered) ?? rows.length,
            ranking === null ? '-' : COPY.metric(ranking),
            dayOf(textOf(result.since)),
            dayOf(textOf(result.until)),
          )}
        </p>
        {rows.length > 0 ? (
          <MetaAdsTable
            rows={shown}
            ranking={ranking}
            columns={metricColumns(rows, ranking)}
            currency={currency}
          />
        ) : (
          <p className="px-5 pt-1 pb-4">{COPY.noAds}</p>
        )}
      </div>
      {rows.length > ROWS_SHOWN && (
        <div className="px-3 py-2">
          <Button variant="ghost" size="sm" onClick={() => setIsWhole(!isWhole)}>
            {isWhole ? COPY.fewer(ROWS_SHOWN) : COPY.all(rows.length)}
          </Button>
        </div>
      )}
    </div>
  )
}

interface MetaBoardProps {
  rows: readonly MetaAdRow[]
  maxBars: number
  currency: string | null
}

/** The key figures of all ads together, and the cost per order of the cheapest ones. */
function MetaBoard({ rows, maxBars, currency }: MetaBoardProps) {
  const totals = metaTotals(rows)
  const figures = [
    ['spend', totals.spend],
    ['purchases', totals.orders],
    ['cost_per_purchase', totals.costPerOrder],
    ['ctr', totals.clickRate],
  ] as const
  const bars = rows
    .flatMap((row) => {
      const value = costPerOrder(row)
      return value === null
        ? []
        : { label: row.name, value, text: formatMetric('cost_per_purchase', value, currency) }
    })
    .toSorted((a, b) => a.value - b.value)
    .slice(0, maxBars)
  return (
    <>
      <KpiStrip className="rounded-none bg-transparent py-2.5 shadow-none">
        {figures.map(([name, value]) => (
          <KpiStripItem
            key={name}
            label={metricLabel(name, currency)}
            value={formatMetric(name, value, currency)}
          />
        ))}
      </KpiStrip>
      {bars.length > 0 && (
        <figure className="flex flex-col gap-1 px-5 py-4">
          <figcaption className="text-12 text-ink-3">{COPY.bars}</figcaption>
          <RankedBars long rows={bars} />
        </figure>
      )}
    </>
  )
}

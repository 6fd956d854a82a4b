import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { useState } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { maxOf } from '../../../kit/charts/chart-data.ts'
import { RankedBars } from '../../../kit/charts/chart-ranked-bars.tsx'
import { KpiStrip, KpiStripItem } from '../../../kit/charts/kpi-strip.tsx'
import { numberOf, textOf } from '../../../work/results/json-fields.ts'
import { INSIGHTS_COPY as COPY } from './insights-copy.ts'
import { MetaAdsTable } from './meta-ads-table.tsx'
import { type MetaAdRow, metaAdRows } from './meta-ads.ts'
import { costPerOrder, metaTotals } from './meta-totals.ts'
import { formatMetric, formatTaskDay, metricColumns, metricLabel } from './metrics.ts'

/** The best ads answer most questions. The others follow on request. */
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
    <div data-slot="meta-insights" className="flex min-w-0 flex-col gap-4">
      {rows.length > 0 && <MetaBoard rows={rows} shown={shown} currency={currency} />}
      <p className="text-12 text-ink-3">
        {COPY.summary(
          rows.length,
          numberOf(result.considered) ?? rows.length,
          ranking === null ? '-' : COPY.metric(ranking),
          dayOf(textOf(result.since)),
          dayOf(textOf(result.until)),
        )}
      </p>
      {rows.length > 0 ? (
        <MetaAdsTable rows={shown} columns={metricColumns(rows, ranking)} currency={currency} />
      ) : (
        <p>{COPY.noAds}</p>
      )}
      {rows.length > ROWS_SHOWN && (
        <Button
          variant="ghost"
          size="sm"
          className="self-start"
          onClick={() => setIsWhole(!isWhole)}
        >
          {isWhole ? COPY.fewer(ROWS_SHOWN) : COPY.all(rows.length)}
        </Button>
      )}
    </div>
  )
}

interface MetaBoardProps {
  /** All ads of the answer, which the figures add up. */
  rows: readonly MetaAdRow[]
  /** Those that have a bar. */
  shown: readonly MetaAdRow[]
  currency: string | null
}

/** The key figures of the ads, and what an order cost with each of them. */
function MetaBoard({ rows, shown, currency }: MetaBoardProps) {
  const totals = metaTotals(rows)
  const figures = [
    ['spend', totals.spend],
    ['purchases', totals.orders],
    ['cost_per_purchase', totals.costPerOrder],
    ['ctr', totals.clickRate],
  ] as const
  const bars = shown
    .flatMap((row) => {
      const value = costPerOrder(row)
      return value === null
        ? []
        : { label: row.name, value, text: formatMetric('cost_per_purchase', value) }
    })
    .toSorted((a, b) => a.value - b.value)
  const half = Math.ceil(bars.length / 2)
  return (
    <>
      <KpiStrip className="max-[760px]:grid-cols-1">
        {figures.map(([name, value]) => (
          <KpiStripItem
            key={name}
            label={metricLabel(name, currency)}
            value={formatMetric(name, value)}
          />
        ))}
      </KpiStrip>
      {bars.length > 0 && (
        <figure className="@container flex flex-col gap-1">
          <figcaption className="text-12 text-ink-3">{COPY.bars}</figcaption>
          <div className="grid items-start gap-x-6 @min-[560px]:grid-cols-2">
            {[bars.slice(0, half), bars.slice(half)].map(
              (column, place) =>
                column.length > 0 && <RankedBars key={place} rows={column} max={maxOf(bars)} />,
            )}
          </div>
        </figure>
      )}
    </>
  )
}

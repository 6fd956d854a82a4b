import { RankedBars } from '../../../kit/chart-ranked-bars.tsx'
import { KpiStrip, KpiStripItem } from '../../../kit/kpi-strip.tsx'
import { INSIGHTS_COPY as COPY } from './insights-copy.ts'
import type { MetaAdRow } from './meta-ads.ts'
import { costPerOrder, metaTotals } from './meta-totals.ts'
import { formatMetric } from './metrics.ts'

/** The key figures of the ads, and what an order cost with each of them. */
export function MetaBoard({ rows }: { rows: readonly MetaAdRow[] }) {
  const totals = metaTotals(rows)
  const bars = rows
    .flatMap((row) => {
      const value = costPerOrder(row)
      return value === null
        ? []
        : { label: row.name, value, text: formatMetric('cost_per_purchase', value) }
    })
    .toSorted((a, b) => a.value - b.value)
  return (
    <>
      <KpiStrip className="max-[760px]:grid-cols-1">
        <KpiStripItem label={COPY.spend} value={formatMetric('spend', totals.spend)} />
        <KpiStripItem label={COPY.orders} value={formatMetric('purchases', totals.orders)} />
        <KpiStripItem
          label={COPY.costPerOrder}
          value={formatMetric('cost_per_purchase', totals.costPerOrder)}
        />
        <KpiStripItem label={COPY.clickRate} value={formatMetric('ctr', totals.clickRate)} />
      </KpiStrip>
      {bars.length > 0 && (
        <figure className="flex max-w-120 flex-col gap-1">
          <figcaption className="text-12 text-ink-3">{COPY.bars}</figcaption>
          <RankedBars rows={bars} />
        </figure>
      )}
    </>
  )
}

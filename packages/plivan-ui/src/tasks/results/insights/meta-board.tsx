import { RankedBars } from '../../../kit/charts/chart-ranked-bars.tsx'
import { KpiStrip, KpiStripItem } from '../../../kit/charts/kpi-strip.tsx'
import { INSIGHTS_COPY as COPY } from './insights-copy.ts'
import type { MetaAdRow } from './meta-ads.ts'
import { costPerOrder, metaTotals } from './meta-totals.ts'
import { formatMetric, metricLabel } from './metrics.ts'

interface MetaBoardProps {
  /** All ads of the answer, which the figures add up. */
  rows: readonly MetaAdRow[]
  /** Those that have a bar. */
  shown: readonly MetaAdRow[]
  currency: string | null
}

/** The key figures of the ads, and what an order cost with each of them. */
export function MetaBoard({ rows, shown, currency }: MetaBoardProps) {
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
        <figure className="flex max-w-120 flex-col gap-1">
          <figcaption className="text-12 text-ink-3">{COPY.bars}</figcaption>
          <RankedBars rows={bars} />
        </figure>
      )}
    </>
  )
}

import { KpiStrip, KpiStripItem } from '../../kit/charts/kpi-strip.tsx'
import { cn } from '../../lib/cn.ts'
import { DATA_COPY as COPY } from '../data-copy.ts'
import type { KeyMetric } from '../figures/key-metrics.ts'

interface KeyMetricsProps {
  cells: readonly KeyMetric[]
  /** Leaves out the card, for use on the board. */
  compact?: boolean
  /** Called with a figure that the chart can draw. */
  onSelect?: (metric: string) => void
}

/** The seven key figures and their changes. */
export const KeyMetrics = ({ cells, compact = false, onSelect }: KeyMetricsProps) => (
  <KpiStrip
    className={cn(
      compact
        ? 'grid grid-cols-[repeat(auto-fill,minmax(112px,1fr))] gap-y-2 bg-transparent p-0 shadow-none *:px-0 *:before:hidden!'
        : // The assistant panel leaves too little room for all figures in one row.
          '@max-[800px]:grid @max-[800px]:grid-cols-4 @max-[800px]:*:before:hidden!',
    )}
  >
    {cells.map((cell) => (
      <KpiStripItem
        key={cell.id}
        title={cell.hint}
        label={cell.label}
        value={cell.value}
        change={changeOf(cell)}
        chosen={!compact && cell.selected}
        onChoose={onSelect && cell.charted && !compact ? () => onSelect(cell.id) : undefined}
      />
    ))}
  </KpiStrip>
)

function changeOf({ id, delta, direction, good }: KeyMetric) {
  if (!delta) return undefined
  if (!direction) return { by: delta, word: '' }
  const spent = direction === 'up' ? COPY.moreSpent : COPY.lessSpent
  return { direction, by: delta, good, ...(id === 'spend' && { word: spent }) }
}

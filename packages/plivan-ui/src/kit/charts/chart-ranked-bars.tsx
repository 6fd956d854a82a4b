import { cn } from '../../lib/cn.ts'
import { chartsCopy } from '../copy/charts-copy.ts'
import { formatCount, maxOf, type RankedRow, sharePercent } from './chart-data.ts'
import type { ChartAttributes } from './chart-drawing.tsx'

const FILLS = { ink: 'bg-ink-1', blue: 'bg-blue' }

type RankedBarsProps = ChartAttributes & {
  /** Drawn in this order. */
  rows: RankedRow[]
  /** Numbers the rows. */
  rank?: boolean
  /** The value of a full bar, by default the largest value. */
  max?: number
  /**
   * Draws each bar below its name and across the whole row, which makes similar values easier to
   * compare. The rows form two columns if there is room.
   */
  long?: boolean
  tone?: keyof typeof FILLS
}

export function RankedBars({
  rows,
  rank = false,
  max,
  long = false,
  tone = 'ink',
  className,
  ...rest
}: RankedBarsProps) {
  const top = max ?? maxOf(rows)
  return (
    <ol
      data-slot="ranked-bars"
      data-tone={tone}
      className={cn(
        'text-13',
        // Keeps the bars aligned, regardless of how long the figures are.
        long ? 'columns-[268px] gap-x-6' : 'grid grid-cols-[minmax(0,1fr)_auto_auto] gap-x-3',
        rank && 'grid-cols-[auto_minmax(0,1fr)_auto_auto]',
        className,
      )}
      {...rest}
    >
      {rows.map((row, index) => (
        <li
          key={index}
          className={cn(
            'grid min-h-[34px] items-center',
            long
              ? 'break-inside-avoid grid-cols-[minmax(0,1fr)_auto] content-center gap-x-3 gap-y-1'
              : 'col-span-full grid-cols-subgrid',
          )}
        >
          {rank && (
            <span className="min-w-4 text-ink-3 tabular-nums">
              {row.value != null && index + 1}
            </span>
          )}
          <span className="truncate text-ink-2" title={row.label}>
            {row.label}
          </span>
          {row.value == null ? (
            <>
              <span />
              <span className="text-right text-ink-3">{chartsCopy.noDataYet}</span>
            </>
          ) : (
            <>
              <span
                className={cn(
                  'h-1 overflow-hidden rounded-pill bg-glass-3',
                  long ? 'order-last col-span-full' : rank ? 'w-[72px]' : 'w-[90px]',
                )}
              >
                <span
                  className={cn('block h-full rounded-pill', FILLS[tone])}
                  style={{ width: `${sharePercent(row.value, top)}%` }}
                />
              </span>
              <span className="min-w-[52px] text-right font-medium tabular-nums">
                {row.text ?? formatCount(row.value)}
              </span>
            </>
          )}
        </li>
      ))}
    </ol>
  )
}

import { cn } from '../../lib/cn.ts'
import { chartsCopy } from '../copy/charts-copy.ts'
import { formatCount, maxOf, type RankedRow, sharePercent } from './chart-data.ts'
import type { ChartAttributes } from './chart-drawing.tsx'

const FILLS = { ink: 'bg-ink-1', blue: 'bg-blue' }

type RankedBarsProps = ChartAttributes & {
  /** In the order in which they are drawn. */
  rows: RankedRow[]
  /** Numbers the rows. */
  rank?: boolean
  /** The value of a full bar; without it the largest one. */
  max?: number
  tone?: keyof typeof FILLS
}

export function RankedBars({
  rows,
  rank = false,
  max,
  tone = 'ink',
  className,
  ...rest
}: RankedBarsProps) {
  const top = max ?? maxOf(rows)
  return (
    <ol
      data-slot="ranked-bars"
      data-tone={tone}
      className={cn('flex flex-col text-13', className)}
      {...rest}
    >
      {rows.map((row, index) => (
        <li key={index} className="flex min-h-[34px] items-center gap-3">
          {rank && (
            <span className="w-4 shrink-0 text-ink-3 tabular-nums">
              {row.value != null && index + 1}
            </span>
          )}
          <span className="min-w-0 flex-1 truncate text-ink-2" title={row.label}>
            {row.label}
          </span>
          {row.value == null ? (
            <>
              <span className="w-[90px] shrink-0" />
              <span className="text-ink-3">{chartsCopy.noDataYet}</span>
            </>
          ) : (
            <>
              <span
                className={cn(
                  'h-1 shrink-0 overflow-hidden rounded-pill bg-glass-3',
                  rank ? 'w-[72px]' : 'w-[90px]',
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

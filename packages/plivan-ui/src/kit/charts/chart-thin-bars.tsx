import { cn } from '../../lib/cn.ts'
import { clampPercent } from './chart-data.ts'
import type { ChartAttributes } from './chart-drawing.tsx'
import { type ShareRow, ShareRowFrame } from './chart-share-row.tsx'

export type ThinBarRow = ShareRow & { value?: string | number; sub: string }

type ThinBarsProps = ChartAttributes & { rows: ThinBarRow[] }

export const ThinBars = ({ rows, className, ...rest }: ThinBarsProps) => (
  <div data-slot="thin-bars" className={cn('flex flex-col gap-5', className)} {...rest}>
    {rows.map((row) => (
      <ShareRowFrame
        key={row.id}
        title={row.title}
        onSelect={row.onSelect}
        className="group flex items-center gap-3 rounded-sm"
        pressClass="*:data-[slot=thin-row]:text-ink-2 hover:*:data-[slot=thin-row]:text-ink-1"
      >
        <ThinRowBody row={row} />
      </ShareRowFrame>
    ))}
  </div>
)

const ThinRowBody = ({ row }: { row: ThinBarRow }) => (
  <>
    {row.leading}
    <span data-slot="thin-row" className="flex min-w-0 flex-1 flex-col gap-1.5 transition-colors">
      <span className="flex items-baseline gap-2 text-14">
        <span className="min-w-0 flex-1 truncate">{row.label}</span>
        {row.value != null && (
          <span className="font-semibold text-ink-1 tabular-nums">{row.value}</span>
        )}
        <span className="min-w-16 text-right text-13 text-ink-3 tabular-nums">{row.sub}</span>
      </span>
      <span className="block h-0.5 rounded-pill bg-glass-3">
        <span
          className="block h-full rounded-pill bg-ink-1"
          style={{ width: `${Math.round(clampPercent(row.share))}%` }}
        />
      </span>
    </span>
  </>
)

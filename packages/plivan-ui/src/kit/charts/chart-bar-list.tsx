import { cn } from '../../lib/cn.ts'
import { clampPercent } from './chart-data.ts'
import type { ChartAttributes } from './chart-drawing.tsx'
import { type ShareRow, ShareRowFrame } from './chart-share-row.tsx'

export type BarListRow = ShareRow & { value: string | number; sub?: string | number }

const TRACKS = { glass: 'bg-glass-2', free: '' }

type BarListProps = ChartAttributes & {
  rows: BarListRow[]
  track?: keyof typeof TRACKS
  padded?: boolean
}

export const BarList = ({
  rows,
  track = 'glass',
  padded = true,
  className,
  ...rest
}: BarListProps) => (
  <div
    data-slot="bar-list"
    data-variant={track}
    className={cn('flex flex-col gap-1', padded && 'p-3', className)}
    {...rest}
  >
    {rows.map((row) => (
      <ShareRowFrame
        key={row.id}
        title={row.title}
        onSelect={row.onSelect}
        className="flex flex-col gap-2 rounded-sm py-2 text-14"
        pressClass="-mx-2 box-content px-2 transition-colors duration-micro hover:bg-glass-2"
      >
        <BarRowBody row={row} track={track} />
      </ShareRowFrame>
    ))}
  </div>
)

const BarRowBody = ({ row, track }: { row: BarListRow; track: keyof typeof TRACKS }) => (
  <>
    <span className="flex min-w-0 items-center gap-2.5">
      {row.leading}
      <span className="min-w-0 flex-1 truncate">{row.label}</span>
      <span className="shrink-0 font-medium whitespace-nowrap tabular-nums">
        {row.value}
        {row.sub != null && (
          <>
            {' '}
            <span className="ml-0.5 text-12 font-normal text-ink-3">{row.sub}</span>
          </>
        )}
      </span>
    </span>
    <span className={cn('block h-1.5 w-full rounded-pill', TRACKS[track])}>
      <span className={cn('block h-full min-w-[3px]', growClass)} style={widthStyle(row.share)}>
        {/* The bar grows to its full width when the list is first shown. */}
        <span className={cn('block h-full w-full rounded-pill bg-blue starting:w-0', growClass)} />
      </span>
    </span>
  </>
)

const growClass = 'transition-[width] duration-600 ease-fast motion-reduce:transition-none'

const widthStyle = (share: number) => ({ width: `${clampPercent(share)}%` })

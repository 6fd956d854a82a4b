import { cn } from '../../lib/cn.ts'
import type { ChartAttributes } from './chart-drawing.tsx'

export type ChartVariant = 'home' | 'data'
/** The current and the previous period. */
export type ChartSeries = 'cur' | 'prev'

const MARKS: Record<ChartVariant, Record<ChartSeries, string>> = {
  home: { cur: 'bg-blue', prev: 'text-ink-4' },
  data: { cur: 'bg-ink-1', prev: 'text-ink-3' },
}

const DASHES = 'bg-[repeating-linear-gradient(to_right,currentcolor_0_3px,transparent_3px_6px)]'

type ChartKeyProps = ChartAttributes & { series: ChartSeries; variant?: ChartVariant }

export const ChartKey = ({ series, variant = 'home', className, ...rest }: ChartKeyProps) => (
  <span
    data-slot="chart-key"
    data-variant={variant}
    aria-hidden
    className={cn(
      'inline-block h-0.5 w-3.5 shrink-0',
      series === 'prev' && DASHES,
      MARKS[variant][series],
      className,
    )}
    {...rest}
  />
)

const PLACES: Record<ChartVariant, string> = {
  home: 'justify-center gap-8',
  data: 'gap-4',
}

type ChartLegendProps = ChartAttributes & { cur: string; prev: string; variant?: ChartVariant }

export const ChartLegend = ({
  cur,
  prev,
  variant = 'home',
  className,
  ...rest
}: ChartLegendProps) => (
  <div
    data-slot="chart-legend"
    data-variant={variant}
    className={cn('flex flex-wrap items-center text-13', PLACES[variant], className)}
    {...rest}
  >
    <span className="inline-flex items-center gap-2 text-ink-2">
      <ChartKey series="cur" variant={variant} />
      {cur}
    </span>
    <span className="inline-flex items-center gap-2 text-ink-3">
      <ChartKey series="prev" variant={variant} />
      {prev}
    </span>
  </div>
)

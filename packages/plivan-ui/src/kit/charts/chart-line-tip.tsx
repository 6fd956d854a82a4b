import { cn } from '../../lib/cn.ts'
import { ChartKey, type ChartSeries, type ChartVariant } from './chart-legend.tsx'
import type { LineFrame } from './chart-line-frame.ts'

export interface ChartTip {
  head: string
  rows: { key: ChartSeries; label: string; value: string }[]
  /** The values marked with a dot: `cy` for the current period, `py` for the previous one. */
  cy?: number | null
  py?: number | null
}

type LineChartTipProps = { tip: ChartTip; x: number; frame: LineFrame; variant: ChartVariant }

const GAP = 12
const TIP_HEIGHT = 84

const DOTS = { home: 'bg-blue', data: 'bg-ink-1' }

export function LineChartTip({ tip, x, frame, variant }: LineChartTipProps) {
  const left = frame.X(x)
  const top = frame.Y(tip.cy ?? tip.py ?? 0)
  return (
    <div aria-hidden className="pointer-events-none absolute inset-0">
      <span
        className="absolute w-px bg-line-3"
        style={{ left, top: frame.top, height: frame.Y(0) - frame.top }}
      />
      {tip.py != null && <Dot left={left} top={frame.Y(tip.py)} className="size-[7px] bg-ink-3" />}
      {tip.cy != null && (
        <Dot left={left} top={frame.Y(tip.cy)} className={cn('size-2.5', DOTS[variant])} />
      )}
      <div
        data-slot="chart-tip"
        className="absolute min-w-36 rounded-10 bg-bg-6 px-3 py-2.5 text-13 whitespace-nowrap shadow-pop"
        style={{
          top: Math.max(Math.min(top, frame.Y(0) - TIP_HEIGHT), 0),
          // Puts the tip on the side with more room.
          ...(left > frame.width / 2 ? { right: frame.width - left + GAP } : { left: left + GAP }),
        }}
      >
        <div className="mb-1 text-12 text-ink-3">{tip.head}</div>
        {tip.rows.map(({ key, label, value }) => (
          <div
            key={key}
            className={cn('flex items-center gap-2', key === 'cur' ? 'text-ink-1' : 'text-ink-2')}
          >
            <ChartKey series={key} variant={variant} className="w-2.5" />
            {label}
            <span className="ml-auto pl-4 font-medium tabular-nums">{value}</span>
          </div>
        ))}
      </div>
    </div>
  )
}

type DotProps = { left: number; top: number; className: string }

const Dot = ({ left, top, className }: DotProps) => (
  <span
    className={cn('absolute -translate-1/2 rounded-pill ring-2 ring-bg-3', className)}
    style={{ left, top }}
  />
)

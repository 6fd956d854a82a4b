import { type PointerEvent, type ReactNode, useRef, useState } from 'react'
import { cn } from '../../lib/cn.ts'
import { useBoxSize } from '../watch/box-size.ts'
import type { ChartVariant } from './chart-legend.tsx'
import { frameOf, type LineFrame } from './chart-line-frame.ts'
import { LineChartSeries } from './chart-line-series.tsx'
import { type ChartTip, LineChartTip } from './chart-line-tip.tsx'
import type { ChartPoint } from './chart-paths.ts'

export interface LineChartProps {
  variant?: ChartVariant
  /** The current and the previous period. */
  cur: ChartPoint[]
  prev: ChartPoint[]
  xMax: number
  yMax: number
  /** `later` marks a tick in the future. */
  xTicks: { x: number; label: string; later?: boolean }[]
  yTicks: { value: number; label: string }[]
  /** The current time on the x axis. Null hides its line. */
  nowX?: number | null
  /** Called with whole numbers from 0 to `xMax`. */
  tipAt: (x: number) => ChartTip | null | undefined
  ariaLabel: string
  legend?: ReactNode
  /** Sets the height, which is 240 px by default. */
  className?: string
}

/** Compares one metric over two periods, on the home page and the data page. */
export function LineChart(props: LineChartProps) {
  const { variant = 'home', xMax, tipAt, ariaLabel, legend, className } = props
  const box = useRef<HTMLDivElement>(null)
  const frame = frameOf(useBoxSize(box), props)
  const [pointed, setPointed] = useState<number | null>(null)
  const tip = pointed === null ? null : tipAt(pointed)

  function point(event: PointerEvent) {
    const { left } = event.currentTarget.getBoundingClientRect()
    const x = Math.round(frame.xAt(event.clientX - left))
    setPointed(Math.min(Math.max(x, 0), xMax))
  }

  return (
    <div data-slot="line-chart" data-variant={variant} className="flex min-w-0 flex-col gap-3">
      <div
        ref={box}
        onPointerMove={point}
        onPointerLeave={() => setPointed(null)}
        className={cn('relative h-60 min-w-0', className)}
      >
        {frame.width > 0 && (
          <svg
            role="img"
            aria-label={ariaLabel}
            width={frame.width}
            height={frame.height}
            className="absolute inset-0 overflow-visible text-11 tabular-nums"
          >
            <Axes {...props} frame={frame} />
            <LineChartSeries cur={props.cur} prev={props.prev} variant={variant} frame={frame} />
          </svg>
        )}
        {pointed !== null && tip && (
          <LineChartTip tip={tip} x={pointed} frame={frame} variant={variant} />
        )}
      </div>
      {legend}
    </div>
  )
}

type InFrame = LineChartProps & { frame: LineFrame }

const Axes = ({ xTicks, yTicks, nowX, frame }: InFrame) => (
  <>
    {yTicks.map(({ value, label }) => {
      const y = Math.round(frame.Y(value)) + 0.5
      return (
        <g key={value}>
          <line
            x1={frame.left}
            x2={frame.width}
            y1={y}
            y2={y}
            shapeRendering="crispEdges"
            className={value === 0 ? 'stroke-line-2' : 'stroke-line-1'}
          />
          <text x={frame.left - 12} y={y + 4} textAnchor="end" className="fill-ink-3">
            {label}
          </text>
        </g>
      )
    })}
    {xTicks.map(({ x, label, later }) => (
      <text
        key={x}
        x={frame.X(x)}
        y={frame.height - 4}
        textAnchor={frame.anchor(x)}
        className={later ? 'fill-ink-4' : 'fill-ink-3'}
      >
        {label}
      </text>
    ))}
    {nowX != null && (
      <line
        x1={frame.X(nowX)}
        x2={frame.X(nowX)}
        y1={frame.Y(0)}
        y2={frame.top}
        strokeDasharray="2 4"
        className="stroke-line-4"
      />
    )}
  </>
)

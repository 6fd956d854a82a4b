import { useId } from 'react'
import type { ChartSeries, ChartVariant } from './chart-legend.tsx'
import type { LineFrame } from './chart-line-frame.ts'
import { areaPath, type ChartPoint, linePath, solidPoints } from './chart-paths.ts'

const STROKES: Record<ChartVariant, Record<ChartSeries, string>> = {
  home: { cur: 'stroke-blue', prev: 'stroke-ink-4' },
  data: { cur: 'stroke-ink-1', prev: 'stroke-ink-3' },
}

type LineChartSeriesProps = {
  cur: ChartPoint[]
  prev: ChartPoint[]
  variant: ChartVariant
  frame: LineFrame
}

/** The lines of both periods, the current one above a shaded area. */
export function LineChartSeries({ cur, prev, variant, frame }: LineChartSeriesProps) {
  const shade = useId()
  const { X, Y } = frame
  const [first, second] = solidPoints(cur)
  // A single value cannot form a line and is drawn as a dot.
  const only = second ? undefined : first
  return (
    <g fill="none" strokeLinejoin="round" strokeLinecap="round">
      <linearGradient id={shade} x1="0" y1="0" x2="0" y2="1" className="text-blue">
        <stop offset="0" stopColor="currentColor" stopOpacity={0.26} />
        <stop offset="1" stopColor="currentColor" stopOpacity={0} />
      </linearGradient>
      <path d={areaPath(cur, X, Y)} fill={`url(#${shade})`} />
      <path
        d={linePath(prev, X, Y)}
        strokeDasharray="3 4"
        strokeWidth={1.5}
        className={STROKES[variant].prev}
      />
      <path d={linePath(cur, X, Y)} strokeWidth={2} className={STROKES[variant].cur} />
      {only && (
        <circle
          cx={X(only[0])}
          cy={Y(only[1])}
          r={1.5}
          strokeWidth={3}
          className={STROKES[variant].cur}
        />
      )}
    </g>
  )
}

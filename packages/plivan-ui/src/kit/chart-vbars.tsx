import { cn } from '../lib/cn.ts'
import { type ChartRow, rowText } from './chart-data.ts'
import { barPath, vbarsGeometry } from './chart-geometry.ts'

export type DrawingProps = {
  width?: number
  height?: number
  ariaLabel?: string
  className?: string
}

type VBarsProps = DrawingProps & { rows: ChartRow[] }

export function VBars({ rows, width = 320, height = 150, ariaLabel, className }: VBarsProps) {
  const { base, slot, barWidth, bars } = vbarsGeometry(rows, width, height)
  return (
    <svg
      data-slot="chart-vbars"
      role="img"
      aria-label={ariaLabel}
      viewBox={`0 0 ${width} ${height}`}
      height={height}
      className={cn('w-full text-11 tabular-nums', className)}
    >
      {bars.map((bar, index) => {
        const row = rows[index]
        return (
          row && (
            <g key={index} textAnchor="middle">
              <path d={barPath(bar.x, bar.y, barWidth, bar.height, 4)} className="fill-blue" />
              <text x={bar.centre} y={bar.y - 6} className="fill-ink-1 font-medium">
                {rowText(row)}
              </text>
              <text x={bar.centre} y={height - 6} className="fill-ink-3">
                {fitted(row.label, slot)}
              </text>
            </g>
          )
        )
      })}
      <BaseLine y={base} width={width} />
    </svg>
  )
}

export const BaseLine = ({ y, width }: { y: number; width: number }) => (
  <line
    x1={0}
    x2={width}
    y1={y + 0.5}
    y2={y + 0.5}
    shapeRendering="crispEdges"
    className="stroke-line-2"
  />
)

const LETTER_WIDTH = 6

/** A drawing cannot cut its texts by itself, and long names would run into each other. */
function fitted(label: string, room: number) {
  const letters = Math.max(Math.floor(room / LETTER_WIDTH), 2)
  return label.length > letters ? `${label.slice(0, letters - 1).trimEnd()}…` : label
}

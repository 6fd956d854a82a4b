import { type ChartRow, rowText } from './chart-data.ts'
import { BaseLine, Drawing, type DrawingProps } from './chart-drawing.tsx'
import { barPath, vbarsGeometry } from './chart-geometry.ts'

type VBarsProps = DrawingProps & { rows: ChartRow[] }

export function VBars({ rows, width = 320, height = 150, ...rest }: VBarsProps) {
  const { base, slot, barWidth, bars } = vbarsGeometry(rows, width, height)
  return (
    <Drawing data-slot="chart-vbars" width={width} height={height} {...rest}>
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
    </Drawing>
  )
}

const LETTER_WIDTH = 6

/** Truncates a label, because SVG does not and long names would overlap. */
function fitted(label: string, room: number) {
  const letters = Math.max(Math.floor(room / LETTER_WIDTH), 2)
  return label.length > letters ? `${label.slice(0, letters - 1).trimEnd()}…` : label
}

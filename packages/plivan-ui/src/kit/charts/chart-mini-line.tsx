import { BaseLine, Drawing, type DrawingProps } from './chart-drawing.tsx'
import { miniLineGeometry } from './chart-geometry.ts'

type MiniLineProps = DrawingProps & {
  values: number[]
  /** The labels of the first and the last point. */
  labels?: [first: string, last: string]
  /** The label of the highest point. */
  peak?: string
}

export function MiniLine({
  values,
  labels,
  peak: peakLabel,
  width = 320,
  height = 150,
  ...rest
}: MiniLineProps) {
  const { base, plot, points, peak } = miniLineGeometry(values, width, height)
  return (
    <Drawing data-slot="chart-line" width={width} height={height} {...rest}>
      {[0.5, 1].map((share) => (
        <line
          key={share}
          x1={0}
          x2={width}
          y1={Math.round(base - share * plot) + 0.5}
          y2={Math.round(base - share * plot) + 0.5}
          shapeRendering="crispEdges"
          className="stroke-line-1"
        />
      ))}
      <Line points={points} base={base} />
      {peak && <circle cx={peak.x} cy={peak.y} r={4} className="fill-blue stroke-bg-3 stroke-2" />}
      {peak && peakLabel && (
        <text x={peak.x} y={peak.y - 9} textAnchor="middle" className="fill-ink-1 font-medium">
          {peakLabel}
        </text>
      )}
      <BaseLine y={base} width={width} />
      {labels && (
        <g className="fill-ink-3">
          <text x={8} y={height - 6}>
            {labels[0]}
          </text>
          <text x={width - 8} y={height - 6} textAnchor="end">
            {labels[1]}
          </text>
        </g>
      )}
    </Drawing>
  )
}

type LineProps = { points: { x: number; y: number }[]; base: number }

function Line({ points, base }: LineProps) {
  const [first, last] = [points[0], points.at(-1)]
  if (!first || !last || points.length < 2) return null
  const line = points.map(({ x, y }, index) => `${index ? 'L' : 'M'}${x} ${y}`).join('')
  return (
    <>
      <path
        d={`${line}L${last.x} ${base}L${first.x} ${base}Z`}
        className="fill-blue-tint opacity-60"
      />
      <path
        d={line}
        strokeLinejoin="round"
        strokeLinecap="round"
        className="fill-none stroke-blue stroke-2"
      />
    </>
  )
}

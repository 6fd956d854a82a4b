import { cn } from '../../lib/cn.ts'
import { toneFillClass } from '../look/tones.ts'
import { type ChartRow, categorical, formatCount, rowText } from './chart-data.ts'
import type { ChartAttributes } from './chart-drawing.tsx'
import { DONUT_R, DONUT_SIZE, DONUT_STROKE, donutSegments } from './chart-geometry.ts'

type RingProps = { rows: ChartRow[]; total?: string; ariaLabel?: string }
type DonutProps = ChartAttributes & RingProps

export const Donut = ({ rows, total, ariaLabel, className, ...rest }: DonutProps) => (
  <div data-slot="chart-donut" className={cn('flex items-center gap-6', className)} {...rest}>
    <Ring rows={rows} total={total} ariaLabel={ariaLabel} />
    <ul className="flex min-w-0 flex-1 flex-col gap-2 text-13">
      {rows.map((row, index) => (
        <li key={index} className="flex items-center gap-2">
          <span
            aria-hidden
            className={cn('size-2 shrink-0 rounded-2', toneFillClass(categorical(index)))}
          />
          <span className="min-w-0 flex-1 truncate text-ink-2">{row.label}</span>
          <span className="font-medium tabular-nums">{rowText(row)}</span>
        </li>
      ))}
    </ul>
  </div>
)

const CENTRE = DONUT_SIZE / 2

const Ring = ({ rows, total, ariaLabel }: RingProps) => (
  <svg
    role="img"
    aria-label={ariaLabel}
    viewBox={`0 0 ${DONUT_SIZE} ${DONUT_SIZE}`}
    width={DONUT_SIZE}
    height={DONUT_SIZE}
    className="shrink-0"
  >
    <g transform={`rotate(-90 ${CENTRE} ${CENTRE})`} fill="none" strokeWidth={DONUT_STROKE}>
      {donutSegments(rows).map(({ dash, gap, offset }, index) => (
        <circle
          key={index}
          cx={CENTRE}
          cy={CENTRE}
          r={DONUT_R}
          strokeDasharray={`${dash} ${gap}`}
          strokeDashoffset={offset}
          stroke={`var(--color-${categorical(index)})`}
        />
      ))}
    </g>
    <text
      x={CENTRE}
      y={CENTRE + 5}
      textAnchor="middle"
      className="fill-ink-1 text-16 font-medium tabular-nums"
    >
      {total ?? formatCount(rows.reduce((sum, { value }) => sum + value, 0))}
    </text>
  </svg>
)

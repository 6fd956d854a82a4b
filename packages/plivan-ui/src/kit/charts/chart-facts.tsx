import { cn } from '../../lib/cn.ts'
import { Icon, isIconName } from '../look/icon.tsx'
import { Progress } from '../progress/progress.tsx'
import { type ChartRow, type IconRow, rowText } from './chart-data.ts'
import type { ChartAttributes } from './chart-drawing.tsx'

type StatProps = ChartAttributes & { value: string; unit?: string; sub?: string }

/** A single large figure. */
export const Stat = ({ value, unit, sub, ...rest }: StatProps) => (
  <div data-slot="stat" {...rest}>
    <div className="flex flex-wrap items-baseline gap-x-1.5">
      <span className="text-32 font-semibold tabular-nums">{value}</span>
      {unit && <span className="text-13 text-ink-3">{unit}</span>}
    </div>
    {sub && <div className="text-13 text-ink-3">{sub}</div>}
  </div>
)

type MetersProps = ChartAttributes & { rows: ChartRow[] }

/** A labelled bar for each row, filled by its percentage. */
export const Meters = ({ rows, className, ...rest }: MetersProps) => (
  <ul data-slot="meters" className={cn('flex flex-col gap-3 text-13', className)} {...rest}>
    {rows.map((row, index) => (
      <li key={index} className="flex flex-col gap-1.5">
        <span className="flex items-baseline justify-between gap-3">
          <span className="truncate text-ink-2">{row.label}</span>
          <span className="font-medium tabular-nums">{row.text ?? `${rowText(row)}%`}</span>
        </span>
        <Progress value={row.value} label={row.label} />
      </li>
    ))}
  </ul>
)

type IconListProps = ChartAttributes & { rows: IconRow[] }

export const IconList = ({ rows, className, ...rest }: IconListProps) => (
  <ul data-slot="icon-list" className={cn('flex flex-col text-13', className)} {...rest}>
    {rows.map(({ ico, label, right }, index) => (
      <li key={index} className="flex min-h-[34px] items-center gap-2.5">
        {isIconName(ico) && <Icon name={ico} size={16} className="text-ink-3" />}
        <span className="min-w-0 flex-1 text-ink-2">{label}</span>
        <span className="font-medium whitespace-nowrap tabular-nums">{right}</span>
      </li>
    ))}
  </ul>
)

import { cn } from '../lib/cn.ts'
import { type ChartRow, type IconRow, rowText } from './chart-data.ts'
import { Icon, isIconName } from './icon.tsx'
import { Progress } from './progress.tsx'

type StatProps = { value: string; unit?: string; sub?: string; className?: string }

/** One large figure. */
export const Stat = ({ value, unit, sub, className }: StatProps) => (
  <div data-slot="stat" className={className}>
    <div className="flex items-baseline gap-1.5">
      <span className="text-32 font-semibold tabular-nums">{value}</span>
      {unit && <span className="text-13 text-ink-3">{unit}</span>}
    </div>
    {sub && <div className="text-13 text-ink-3">{sub}</div>}
  </div>
)

type MetersProps = { rows: ChartRow[]; className?: string }

/** How far each of several things has come. */
export const Meters = ({ rows, className }: MetersProps) => (
  <ul data-slot="meters" className={cn('flex flex-col gap-3 text-13', className)}>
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

type IconListProps = { rows: IconRow[]; className?: string }

export const IconList = ({ rows, className }: IconListProps) => (
  <ul data-slot="icon-list" className={cn('flex flex-col text-13', className)}>
    {rows.map(({ ico, label, right }, index) => (
      <li key={index} className="flex min-h-[34px] items-center gap-2.5">
        {isIconName(ico) && <Icon name={ico} size={16} className="text-ink-3" />}
        <span className="min-w-0 flex-1 text-ink-2">{label}</span>
        <span className="font-medium whitespace-nowrap tabular-nums">{right}</span>
      </li>
    ))}
  </ul>
)

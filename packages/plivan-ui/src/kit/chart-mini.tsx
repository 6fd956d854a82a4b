import { cn } from '../lib/cn.ts'
import type { MiniChartData } from './chart-data.ts'
import { Donut } from './chart-donut.tsx'
import { IconList, Meters, Stat } from './chart-facts.tsx'
import { MiniLine } from './chart-mini-line.tsx'
import { RankedBars } from './chart-ranked-bars.tsx'
import { VBars } from './chart-vbars.tsx'

export const MINI_SIZE = {
  board: { width: 320, height: 150 },
  answer: { width: 560, height: 190 },
}

type MiniChartProps = {
  data: MiniChartData
  size?: keyof typeof MINI_SIZE
  /** Names the drawings; lists are read as they stand. */
  ariaLabel?: string
  className?: string
}

export function MiniChart({ data, size = 'board', ariaLabel, className }: MiniChartProps) {
  const drawing = { ...MINI_SIZE[size], ariaLabel, className }
  switch (data.kind) {
    case 'hbars':
      return <RankedBars rows={data.rows} rank={data.rank} className={className} />
    case 'vbars':
      return <VBars rows={data.rows} {...drawing} />
    case 'donut':
      return (
        <Donut rows={data.rows} total={data.total} ariaLabel={ariaLabel} className={className} />
      )
    case 'line':
      return <MiniLine values={data.values} labels={data.labels} peak={data.peak} {...drawing} />
    case 'stat':
      return <Stat value={data.value} unit={data.unit} sub={data.sub} className={className} />
    case 'meters':
      return <Meters rows={data.rows} className={className} />
    case 'list':
      return <IconList rows={data.rows} className={className} />
    case 'empty':
      return <p className={cn('text-13 text-ink-3', className)}>{data.message}</p>
    default:
      return null
  }
}

import { cn } from '../../lib/cn.ts'
import type { MiniChartData } from './chart-data.ts'
import { Donut } from './chart-donut.tsx'
import type { ChartAttributes } from './chart-drawing.tsx'
import { IconList, Meters, Stat } from './chart-facts.tsx'
import { MiniLine } from './chart-mini-line.tsx'
import { RankedBars } from './chart-ranked-bars.tsx'
import { VBars } from './chart-vbars.tsx'

export const MINI_SIZE = {
  board: { width: 320, height: 150 },
  answer: { width: 560, height: 190 },
}

type MiniChartProps = ChartAttributes & {
  data: MiniChartData
  size?: keyof typeof MINI_SIZE
  /** The accessible name of a drawn chart. Lists are read as text instead. */
  ariaLabel?: string
}

export function MiniChart({ data, size = 'board', ariaLabel, ...rest }: MiniChartProps) {
  const drawing = { ...MINI_SIZE[size], ariaLabel, ...rest }
  switch (data.kind) {
    case 'hbars':
      return <RankedBars rows={data.rows} rank={data.rank} {...rest} />
    case 'vbars':
      return <VBars rows={data.rows} {...drawing} />
    case 'donut':
      return <Donut rows={data.rows} total={data.total} ariaLabel={ariaLabel} {...rest} />
    case 'line':
      return <MiniLine values={data.values} labels={data.labels} peak={data.peak} {...drawing} />
    case 'stat':
      return <Stat value={data.value} unit={data.unit} sub={data.sub} {...rest} />
    case 'meters':
      return <Meters rows={data.rows} {...rest} />
    case 'list':
      return <IconList rows={data.rows} {...rest} />
    case 'empty':
      return (
        <p {...rest} className={cn('text-13 text-ink-3', rest.className)}>
          {data.message}
        </p>
      )
    default:
      return null
  }
}

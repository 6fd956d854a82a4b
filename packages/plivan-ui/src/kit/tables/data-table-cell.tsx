import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

/**
 * Every row is a grid of its own with the table's columns. The browser then lays out and paints
 * only the rows that are new, which it cannot do within a table element.
 */
export const ROW_CLASS = 'grid grid-cols-(--columns) border-line-1'

type TableCellProps = ComponentProps<'div'> & {
  num?: boolean
  /** Stays in sight while the rest scrolls sideways. */
  stays?: 'tick' | 'first' | 'after-tick' | false
}

const STAYS = {
  tick: 'left-0 pr-0',
  first: 'left-0',
  'after-tick': 'left-9',
}

export const TableCell = ({ num = false, stays = false, className, ...rest }: TableCellProps) => (
  <div
    role="cell"
    className={cn(
      'flex min-w-0 items-center px-4',
      num && 'justify-end tabular-nums',
      // Over the cells that pass below it, the row's colour lies on the table's own ground.
      stays &&
        'group-data-narrow/table:sticky group-data-narrow/table:z-1 group-data-narrow/table:bg-(--surface) group-data-narrow/table:bg-linear-to-r group-data-narrow/table:from-(--row-tint) group-data-narrow/table:to-(--row-tint)',
      stays && STAYS[stays],
      className,
    )}
    {...rest}
  />
)

export const staysAs = (place: number, ticks: unknown) =>
  place === 0 && (ticks ? 'after-tick' : 'first')

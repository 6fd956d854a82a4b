import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

/**
 * Every row is a separate grid with the table's columns. This lets the browser lay out and paint
 * only the new rows, which it cannot do within a table element. In a folded table a row has two
 * lines, the first of which holds the name.
 */
export const ROW_CLASS =
  'grid grid-cols-(--columns) border-line-1 group-data-folded/table:grid-rows-[minmax(0,1fr)_40px] group-data-folded/table:justify-between'

type TableCellProps = ComponentProps<'div'> & {
  num?: boolean
  /** Undefined for ordinary cells, such as figures. */
  place?: 'tick' | 'name' | 'name-after-tick' | 'end' | undefined
}

/**
 * For cells that stay in view while others scroll beneath them. The opaque background hides the
 * cells beneath.
 */
const STAYS =
  'group-data-narrow/table:sticky group-data-narrow/table:z-1 group-data-narrow/table:bg-(--surface) group-data-narrow/table:bg-linear-to-r group-data-narrow/table:from-(--row-tint) group-data-narrow/table:to-(--row-tint)'
/** Leaves room at the end of the line for the arrow or the menu. */
const NAME = `${STAYS} group-data-folded/table:row-start-1 group-data-folded/table:pr-12`

const PLACES = {
  tick: `${STAYS} left-0 pr-0 group-data-folded/table:row-span-2`,
  name: `${NAME} left-0 group-data-folded/table:col-[1/-1]`,
  'name-after-tick': `${NAME} left-9 group-data-folded/table:col-[2/-1]`,
  end: 'group-data-folded/table:col-[-2/-1] group-data-folded/table:row-start-1 group-data-folded/table:w-12 group-data-folded/table:justify-self-end',
}

export const TableCell = ({ num = false, place, className, ...rest }: TableCellProps) => (
  <div
    role="cell"
    className={cn(
      'flex min-w-0 items-center px-4',
      num && 'justify-end tabular-nums',
      place && PLACES[place],
      className,
    )}
    {...rest}
  />
)

/** The `place` of a column's cells, by the column's index. */
export function placeOf({ head }: { head: string }, number: number, ticks: boolean) {
  if (number === 0) return ticks ? 'name-after-tick' : 'name'
  return head ? undefined : 'end'
}

import { cn } from '../../lib/cn.ts'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { Checkbox } from '../fields/checkbox.tsx'
import { Icon } from '../look/icon.tsx'
import { placeOf, ROW_CLASS, TableCell } from './data-table-cell.tsx'
import type { TableColumn, TableTicks } from './data-table-column.ts'
import type { TableSort } from './data-table-sort.ts'

type DataTableHeadProps<Row> = {
  columns: readonly TableColumn<Row>[]
  sort: TableSort | undefined
  onSort: (column: TableColumn<Row>) => void
  ticks: TableTicks | undefined
  rows: readonly Row[]
}

/** Sticks to the top of the scrolling container. */
export const DataTableHead = <Row extends { id: string }>({
  columns,
  sort,
  onSort,
  ticks,
  rows,
}: DataTableHeadProps<Row>) => (
  <div role="rowgroup" className="sticky top-0 z-2 bg-(--surface) text-12 text-ink-3">
    <div
      role="row"
      aria-rowindex={1}
      className={cn(
        ROW_CLASS,
        'h-9 border-b group-data-folded/table:h-14 group-data-folded/table:grid-rows-2',
      )}
    >
      {ticks && (
        <TableCell place="tick">
          <TickAll ticks={ticks} rows={rows} />
        </TableCell>
      )}
      {columns.map((column, index) => {
        const sorted = sort?.column === column.id ? sort : undefined
        return (
          <TableCell
            key={column.id}
            role={column.head ? 'columnheader' : 'cell'}
            num={column.num}
            place={placeOf(column, index, ticks !== undefined)}
            title={column.hint}
            aria-sort={sorted && (sorted.down ? 'descending' : 'ascending')}
            className="font-medium whitespace-nowrap"
          >
            {column.sortBy ? (
              <SortButton column={column} sorted={sorted} onSort={() => onSort(column)} />
            ) : (
              column.head
            )}
          </TableCell>
        )
      })}
    </div>
  </div>
)

type SortButtonProps = {
  column: { head: string; num?: boolean }
  sorted: TableSort | undefined
  onSort: () => void
}

/** The arrow is positioned outside the text, which stays aligned with its column. */
const SortButton = ({ column, sorted, onSort }: SortButtonProps) => (
  <button
    type="button"
    onClick={onSort}
    className={cn('group/sort relative hover:text-ink-1', sorted && 'font-semibold text-ink-1')}
  >
    {column.head}
    <Icon
      name={sorted && !sorted.down ? 'arrow-up' : 'arrow-down'}
      size={12}
      className={cn(
        'absolute top-0.5',
        column.num ? 'right-full mr-1' : 'left-full ml-1',
        !sorted && 'opacity-0 group-hover/sort:opacity-100 group-focus-visible/sort:opacity-100',
      )}
    />
  </button>
)

type TickAllProps = { ticks: TableTicks; rows: readonly { id: string }[] }

function TickAll({ ticks: { ticked, onChange }, rows }: TickAllProps) {
  const all = rows.length > 0 && rows.every(({ id }) => ticked.has(id))
  return (
    <Checkbox
      aria-label={PIECES_COPY.table.tickAll}
      aria-checked={!all && rows.some(({ id }) => ticked.has(id)) ? 'mixed' : all}
      checked={all}
      disabled={rows.length === 0}
      onCheckedChange={() => onChange(new Set(all ? [] : rows.map(({ id }) => id)))}
    />
  )
}

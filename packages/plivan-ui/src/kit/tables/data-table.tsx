import { type ComponentProps, type ReactNode, useRef, useState } from 'react'
import { cn } from '../../lib/cn.ts'
import { useBoxSize } from '../watch/box-size.ts'
import { DataTableBody } from './data-table-body.tsx'
import {
  columnsBelowName,
  columnsStyle,
  type TableColumn,
  type TableTicks,
  tableWidth,
} from './data-table-column.ts'
import { DataTableHead } from './data-table-head.tsx'
import {
  LINES_TO_COME,
  linesOf,
  type TableLevels,
  type TableLine,
  topsOf,
} from './data-table-lines.ts'
import { nextSort, sortedBy, type TableSort } from './data-table-sort.ts'
import { DataTableTotals } from './data-table-totals.tsx'

type DataTableProps<Row> = Omit<ComponentProps<'div'>, 'children'> & {
  /** The accessible name, which says what the table lists. */
  label: string
  columns: readonly TableColumn<Row>[]
  /** Undefined while the rows are loading. */
  rows: readonly Row[] | undefined
  nameOf: (row: Row) => string
  defaultSort?: TableSort
  levels?: TableLevels<Row>
  ticks?: TableTicks
  /** Called for a press anywhere on a row except on its controls. */
  onRowPress?: (row: Row) => void
  /** In px. `innerHeight` is the height of inner rows. */
  rowHeight?: number
  innerHeight?: number
  /** The minimum width of the first column, in px. */
  nameWidth?: number
  /** Shown if there are no rows, and below the placeholders while they are loading. */
  message?: ReactNode
}

/** The extra height of a row whose figures are below its name. */
const SECOND_LINE_PX = 40

/**
 * Renders only the rows near the window, so that thousands of rows cost no more than a few. The
 * table scrolls with the page. If the columns do not fit next to the names, they move below them.
 * If even that is too wide, the table becomes a scrolling container in both directions.
 */
export function DataTable<Row extends { id: string }>({
  label,
  columns,
  rows,
  nameOf,
  defaultSort,
  levels,
  ticks,
  onRowPress,
  rowHeight = 48,
  innerHeight = rowHeight,
  nameWidth = 220,
  message,
  className,
  ...rest
}: DataTableProps<Row>) {
  const frame = useRef<HTMLDivElement>(null)
  const { width } = useBoxSize(frame)
  const [sort, setSort] = useState(defaultSort)

  const sorting = columns.find(({ id }) => id === sort?.column)
  const order = sortedBy(sorting?.sortBy, sort?.down)
  const lines: readonly TableLine<Row>[] = rows ? linesOf(rows, levels, order) : LINES_TO_COME
  const isTicked = ticks !== undefined
  const below = columnsBelowName(columns)
  const folded =
    width < tableWidth(columns, nameWidth, isTicked) && width >= tableWidth(below, 0, isTicked)
  const abreast = folded ? below : columns
  const needed = tableWidth(abreast, nameWidth, isTicked)
  const added = folded ? SECOND_LINE_PX : 0
  const tops = topsOf(lines, rowHeight + added, innerHeight + added)

  return (
    <div
      ref={frame}
      data-slot="data-table"
      data-folded={folded || undefined}
      data-narrow={width < needed || undefined}
      className={cn(
        'group/table overflow-clip rounded-14 bg-(--surface) text-14 shadow-card [--surface:var(--color-bg-3)]',
        'data-narrow:max-h-[calc(100dvh-96px)] data-narrow:overflow-auto',
        className,
      )}
      {...rest}
    >
      <div
        role="table"
        aria-label={label}
        aria-rowcount={lines.length + 1}
        aria-busy={!rows}
        style={{ ...columnsStyle(abreast, isTicked), minWidth: needed }}
      >
        <DataTableHead
          columns={columns}
          sort={sort}
          onSort={(column) => setSort(nextSort(column, sort))}
          ticks={ticks}
          rows={rows ?? []}
        />
        <DataTableBody
          lines={lines}
          tops={tops}
          columns={columns}
          nameOf={nameOf}
          levels={levels}
          ticks={ticks}
          onRowPress={onRowPress}
        />
        <DataTableTotals columns={columns} ticks={isTicked} />
      </div>
      {message && !rows?.length && <div className="px-4 py-6">{message}</div>}
    </div>
  )
}

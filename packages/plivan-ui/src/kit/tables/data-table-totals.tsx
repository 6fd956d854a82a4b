import { cn } from '../../lib/cn.ts'
import { placeOf, ROW_CLASS, TableCell } from './data-table-cell.tsx'
import type { TableColumn } from './data-table-column.ts'

type DataTableTotalsProps<Row> = { columns: readonly TableColumn<Row>[]; ticks: boolean }

/** Shows the totals of the columns, and sticks to the bottom of the scrolling container. */
export const DataTableTotals = <Row,>({ columns, ticks }: DataTableTotalsProps<Row>) =>
  columns.some(({ total }) => total != null) && (
    <div role="rowgroup" className="sticky bottom-0 z-2 bg-(--surface) font-semibold">
      <div
        role="row"
        className={cn(
          ROW_CLASS,
          'h-11 border-t border-line-3 group-data-folded/table:h-18 group-data-folded/table:grid-rows-2',
        )}
      >
        {ticks && <TableCell place="tick" />}
        {columns.map((column, index) => (
          <TableCell key={column.id} num={column.num} place={placeOf(column, index, ticks)}>
            {column.total}
          </TableCell>
        ))}
      </div>
    </div>
  )

import { cn } from '../../lib/cn.ts'
import { ROW_CLASS, staysAs, TableCell } from './data-table-cell.tsx'
import type { TableColumn } from './data-table-column.ts'

type DataTableTotalsProps<Row> = { columns: readonly TableColumn<Row>[]; ticks: boolean }

/** Adds the columns up, and sticks to the foot of whatever scrolls. */
export const DataTableTotals = <Row,>({ columns, ticks }: DataTableTotalsProps<Row>) =>
  columns.some(({ total }) => total != null) && (
    <div role="rowgroup" className="sticky bottom-0 z-2 bg-(--surface) font-semibold">
      <div role="row" className={cn(ROW_CLASS, 'h-11 border-t border-line-3')}>
        {ticks && <TableCell stays="tick" />}
        {columns.map(({ id, num, total }, place) => (
          <TableCell key={id} num={num} stays={staysAs(place, ticks)}>
            {total}
          </TableCell>
        ))}
      </div>
    </div>
  )

import { cn } from '../../lib/cn.ts'
import { Skeleton } from '../progress/skeleton.tsx'
import { placeOf, ROW_CLASS, TableCell } from './data-table-cell.tsx'

type LoadingRowProps = {
  top: number
  height: number
  columns: readonly { id: string; num?: boolean; head: string }[]
  indented: boolean
  ticks: boolean
}

/**
 * A placeholder for a row that is loading. It appears with a delay, so that it does not flash
 * before a quick response.
 */
export const LoadingRow = ({ top, height, columns, indented, ticks }: LoadingRowProps) => (
  <div
    role="row"
    style={{ top, height }}
    className={cn(
      ROW_CLASS,
      'absolute inset-x-0 animate-[fade-in_150ms_150ms_both] border-b last:border-b-0',
    )}
  >
    {ticks && <TableCell place="tick" />}
    {columns.map((column, index) => (
      <TableCell key={column.id} num={column.num} place={placeOf(column, index, ticks)}>
        {column.head && (
          <Skeleton
            className={cn(
              'rounded-pill',
              index === 0 && 'h-2.5 w-44 max-w-full',
              index === 0 && indented && 'ml-[22px]',
              index > 0 && (column.num ? 'h-2.5 w-10' : 'h-[17px] w-7'),
            )}
          />
        )}
      </TableCell>
    ))}
  </div>
)

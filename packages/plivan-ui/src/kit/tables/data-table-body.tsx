import { useRef, useState } from 'react'
import type { TableColumn, TableTicks } from './data-table-column.ts'
import type { TableLevels, TableLine } from './data-table-lines.ts'
import { LoadingRow } from './data-table-loading-row.tsx'
import { DataTableRow } from './data-table-row.tsx'
import { drawnLines, useLinesInSight } from './data-table-sight.ts'

type DataTableBodyProps<Row> = {
  lines: readonly TableLine<Row>[]
  /** Where each line begins and, last, where they end, in px. */
  tops: readonly number[]
  columns: readonly TableColumn<Row>[]
  nameOf: (row: Row) => string
  levels: TableLevels<Row> | undefined
  ticks: TableTicks | undefined
  onRowPress: ((row: Row) => void) | undefined
}

/** Redrawn with each row that scrolls by, so that the rest of the table is not. */
export function DataTableBody<Row extends { id: string }>({
  lines,
  tops,
  columns,
  nameOf,
  levels,
  ticks,
  onRowPress,
}: DataTableBodyProps<Row>) {
  const body = useRef<HTMLDivElement>(null)
  const [focused, setFocused] = useState<string>()
  const span = useLinesInSight(body, tops)
  const focusedLine = focused ? lines.findIndex(({ id }) => id === focused) : -1

  return (
    // It only hears where the focus is.
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions
    <div
      ref={body}
      role="rowgroup"
      onFocus={({ target }) => setFocused(target.closest<HTMLElement>('[data-line]')?.dataset.line)}
      onBlur={() => setFocused(undefined)}
      // The head and the totals lie over the edges to which the focus is scrolled.
      className="relative [&_:focus]:scroll-my-14"
      style={{ height: tops.at(-1) }}
    >
      {drawnLines(span, lines.length, focusedLine).map((place) => {
        const line = lines[place]
        const top = tops[place] ?? 0
        const height = (tops[place + 1] ?? top) - top
        return line?.row ? (
          <DataTableRow
            key={line.id}
            line={line}
            row={line.row}
            number={place + 2}
            top={top}
            height={height}
            columns={columns}
            nameOf={nameOf}
            levels={levels}
            ticks={ticks}
            onPress={onRowPress}
          />
        ) : (
          <LoadingRow
            key={line?.id}
            top={top}
            height={height}
            columns={columns}
            indented={levels !== undefined}
            ticks={ticks !== undefined}
          />
        )
      })}
    </div>
  )
}

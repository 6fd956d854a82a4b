import { useRef, useState } from 'react'
import type { TableColumn, TableTicks } from './data-table-column.ts'
import type { TableLevels, TableLine } from './data-table-lines.ts'
import { LoadingRow } from './data-table-loading-row.tsx'
import { DataTableRow } from './data-table-row.tsx'
import { drawnLines, useLinesInSight } from './data-table-sight.ts'

type DataTableBodyProps<Row> = {
  lines: readonly TableLine<Row>[]
  /** The top of each line in px, followed by the bottom of the last one. */
  tops: readonly number[]
  columns: readonly TableColumn<Row>[]
  nameOf: (row: Row) => string
  levels: TableLevels<Row> | undefined
  ticks: TableTicks | undefined
  onRowPress: ((row: Row) => void) | undefined
}

/** A separate component, so that scrolling renders only the rows again and not the whole table. */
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
    // The handlers only track the focus.
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions
    <div
      ref={body}
      role="rowgroup"
      onFocus={({ target }) => setFocused(target.closest<HTMLElement>('[data-line]')?.dataset.line)}
      onBlur={() => setFocused(undefined)}
      // Keeps a focused element clear of the sticky head and totals when it is scrolled into view.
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

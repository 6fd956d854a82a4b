import type { CSSProperties, ReactNode } from 'react'
import type { SortValue } from './data-table-sort.ts'

export interface TableColumn<Row> {
  id: string
  /** Empty for a last column of arrows or menus. */
  head: string
  /** The tooltip of the column's head. */
  hint?: string
  /** In px. Undefined for the first column, which takes the remaining width. */
  width?: number
  /** For figures, which are aligned to the end. */
  num?: boolean
  cell: (row: Row) => ReactNode
  /** Makes the head a button that sorts the rows. */
  sortBy?: (row: Row) => SortValue
  total?: ReactNode
}

export interface TableTicks {
  /** The ids of the ticked rows. */
  ticked: ReadonlySet<string>
  onChange: (ticked: ReadonlySet<string>) => void
}

/** The width of the checkbox column before the first column. */
const TICKS_PX = 36

/** The minimum width at which all columns fit. */
export const tableWidth = (
  columns: readonly { width?: number }[],
  nameWidth: number,
  ticks: boolean,
) => columns.reduce((sum, { width = nameWidth }) => sum + width, ticks ? TICKS_PX : 0)

/** The columns shown below the name in a folded table. Arrows and menus stay next to the name. */
export const columnsBelowName = <Column extends { head: string }>(columns: readonly Column[]) =>
  columns.slice(1).filter(({ head }) => head)

/** The columns as a CSS variable that the grid of every row uses. */
export const columnsStyle = (
  columns: readonly { width?: number }[],
  ticks: boolean,
): CSSProperties & Record<`--${string}`, string> => ({
  '--columns': [
    ...(ticks ? [`${TICKS_PX}px`] : []),
    ...columns.map(({ width }) => (width ? `${width}px` : 'minmax(0, 1fr)')),
  ].join(' '),
})

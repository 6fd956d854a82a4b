/** Rows that expand to show inner rows, such as the ad sets of a campaign. */
export interface TableLevels<Row> {
  isOpen: (row: Row) => boolean
  onToggle: (row: Row) => void
  /** Undefined while the inner rows are loading. */
  innerOf: (row: Row) => readonly Row[] | undefined
}

/** One line of the table. A line without a row is a loading placeholder. */
export interface TableLine<Row> {
  id: string
  row?: Row
  inner: boolean
  open: boolean
}

type Order<Row> = (rows: readonly Row[]) => readonly Row[]

/** Inner rows are sorted within their parent row. */
export function linesOf<Row extends { id: string }>(
  rows: readonly Row[],
  levels: TableLevels<Row> | undefined,
  order: Order<Row>,
): TableLine<Row>[] {
  return order(rows).flatMap((row) => {
    const open = levels?.isOpen(row) ?? false
    const line = { id: row.id, row, inner: false, open }
    if (!open) return [line]
    const inner = levels?.innerOf(row)
    return [line, ...(inner ? innerLines(row.id, order(inner)) : [loadingLine(row.id, true)])]
  })
}

const innerLines = <Row extends { id: string }>(outer: string, rows: readonly Row[]) =>
  rows.map((row) => ({ id: `${outer} ${row.id}`, row, inner: true, open: false }))

const loadingLine = (place: string | number, inner: boolean) => ({
  id: `${place} loading`,
  inner,
  open: false,
})

const PLACEHOLDERS = 5

/** Placeholders shown until the first rows have loaded. */
export const LINES_TO_COME = Array.from({ length: PLACEHOLDERS }, (_, place) =>
  loadingLine(place, false),
)

/** The top of each line, followed by the bottom of the last one. */
export function topsOf(lines: readonly { inner: boolean }[], height: number, innerHeight: number) {
  let end = 0
  return [0, ...lines.map(({ inner }) => (end += inner ? innerHeight : height))]
}

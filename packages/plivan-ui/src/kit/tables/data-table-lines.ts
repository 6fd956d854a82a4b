/** Rows that open to show others below them, such as a campaign its ad sets. */
export interface TableLevels<Row> {
  isOpen: (row: Row) => boolean
  onToggle: (row: Row) => void
  /** Nothing while the inner rows are being read. */
  innerOf: (row: Row) => readonly Row[] | undefined
}

/** One line of the table. Without a row it holds the place of one that is being read. */
export interface TableLine<Row> {
  id: string
  row?: Row
  inner: boolean
  open: boolean
}

type Order<Row> = (rows: readonly Row[]) => readonly Row[]

/** Inner rows are sorted among themselves. */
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

/** What stands there until the first rows are read. */
export const LINES_TO_COME = Array.from({ length: PLACEHOLDERS }, (_, place) =>
  loadingLine(place, false),
)

/** Where each line begins and, last, where they end. */
export function topsOf(lines: readonly { inner: boolean }[], height: number, innerHeight: number) {
  let end = 0
  return [0, ...lines.map(({ inner }) => (end += inner ? innerHeight : height))]
}

export interface TableSort {
  column: string
  /** Sorts in descending order. */
  down: boolean
}

export type SortValue = string | number | null | undefined

const words = new Intl.Collator('en-US', { numeric: true, sensitivity: 'base' })

/** Rows with equal values keep their order. Rows without a value come last in both directions. */
export const sortedBy =
  <Row>(valueOf?: (row: Row) => SortValue, down = false) =>
  (rows: readonly Row[]): readonly Row[] =>
    valueOf
      ? rows
          .map((row) => ({ row, value: valueOf(row) }))
          .sort((a, b) => {
            if (a.value == null || b.value == null)
              return Number(a.value == null) - Number(b.value == null)
            return (down ? -1 : 1) * compare(a.value, b.value)
          })
          .map(({ row }) => row)
      : rows

const compare = (a: string | number, b: string | number) =>
  typeof a === 'number' && typeof b === 'number' ? a - b : words.compare(String(a), String(b))

/** Figures are first sorted from the largest, text from A. Another press reverses the order. */
export const nextSort = (
  { id, num = false }: { id: string; num?: boolean },
  sort?: TableSort,
): TableSort => ({ column: id, down: sort?.column === id ? !sort.down : num })

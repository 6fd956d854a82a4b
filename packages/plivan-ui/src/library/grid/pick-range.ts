import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { newerFirst } from '../feed/library-order.ts'

export interface Selection {
  /** The tile at which the next range starts. */
  anchor: string | null
  /** In the order in which they were selected. */
  ids: readonly string[]
}

export const NO_SELECTION: Selection = { anchor: null, ids: [] }

export const togglePick = ({ ids }: Selection, id: string): Selection => ({
  anchor: id,
  ids: ids.includes(id) ? ids.filter((picked) => picked !== id) : [...ids, id],
})

/**
 * Selects everything between the last pick and this one, and deselects nothing. If the last pick is
 * no longer listed, toggles only this one.
 */
export function libraryPickRange(
  selection: Selection,
  order: readonly string[],
  id: string,
  pickable: (id: string) => boolean,
): Selection {
  const { anchor, ids } = selection
  const [from, to] = [anchor === null ? -1 : order.indexOf(anchor), order.indexOf(id)]
  if (from < 0 || to < 0) return pickable(id) ? togglePick(selection, id) : selection
  const range = order.slice(Math.min(from, to), Math.max(from, to) + 1)
  const picked = new Set(ids)
  return { anchor: id, ids: [...ids, ...range.filter((one) => !picked.has(one) && pickable(one))] }
}

type Kept = ReadonlyMap<string, LibraryItem>

/** The selected items, including those that the filters now hide. */
export function libraryKeepPicked(
  kept: Kept,
  ids: readonly string[],
  rows: readonly LibraryItem[],
): Kept {
  if (ids.length === 0 && kept.size === 0) return kept
  const wanted = new Set(ids)
  const shown = new Map(rows.filter(({ id }) => wanted.has(id)).map((row) => [row.id, row]))
  const next = new Map(
    ids.flatMap((id) => {
      const item = shown.get(id) ?? kept.get(id)
      return item ? [[id, item] as const] : []
    }),
  )
  const isSame = next.size === kept.size && [...next].every(([id, item]) => kept.get(id) === item)
  return isSame ? kept : next
}

/**
 * The selected items that the filters hide. Items older than the loaded rows do not count, since
 * they may still appear.
 */
export function hiddenPicks(
  picked: Iterable<LibraryItem>,
  rows: readonly LibraryItem[],
  hasNextPage: boolean,
) {
  const shown = new Set(rows.map(({ id }) => id))
  const last = rows.at(-1)
  const mayCome = (item: LibraryItem) => hasNextPage && last && newerFirst(last, item) <= 0
  return [...picked].filter((item) => !shown.has(item.id) && !mayCome(item))
}

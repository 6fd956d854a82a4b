import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { libraryTextPending } from '../items/text-version.ts'
import { madeAt, newerFirst } from './library-order.ts'

type Rows = readonly LibraryItem[]

/** Puts new rows first. Rows that are already listed keep their position and are updated. */
export function mergeLibraryRefresh(current: Rows, newest: Rows): Rows {
  const shown = new Set(current.map(({ id }) => id))
  const copies = new Map(newest.map((row) => [row.id, row]))
  return [
    ...newest.filter(({ id }) => !shown.has(id)),
    ...current.map((row) => copies.get(row.id) ?? row),
  ]
}

/**
 * Removes rows that the filter no longer shows, such as a declined video or a run that was stopped
 * before it had a file. `newest` is only complete down to `reach`, so older rows stay. Unfinished
 * text versions stay too, because the server may not list them yet.
 */
export function withoutGone(current: Rows, newest: Rows, reach: number): Rows {
  const there = new Set(newest.map(({ id }) => id))
  return current.filter(
    (row) => there.has(row.id) || madeAt(row) <= reach || libraryTextPending(row) !== null,
  )
}

/** Drops duplicates: a page may begin with known rows if new ones were added above them. */
export function appendLibraryItems(shown: Rows, page: Rows): Rows {
  const rows = new Map<string, LibraryItem>()
  for (const row of [...shown, ...page]) if (!rows.has(row.id)) rows.set(row.id, row)
  return [...rows.values()]
}

/** Inserts a new text version in order, if its source or a sibling is listed. */
export function placeLibraryTextVersion(current: Rows, item: LibraryItem): Rows {
  if (current.some(({ id }) => id === item.id)) {
    return current.map((row) => (row.id === item.id ? keepTileSize(row, item) : row))
  }
  const from = item.textVersion?.from
  const belongs = from && current.some((row) => row.id === from || row.textVersion?.from === from)
  return belongs ? inOrder(current, item) : current
}

/** Adds the item that the operator has just saved, even if its source is not listed. */
export const placeSavedItem = (current: Rows, item: LibraryItem): Rows =>
  inOrder(
    current.filter(({ id }) => id !== item.id),
    item,
  )

function inOrder(current: Rows, item: LibraryItem): Rows {
  const place = current.findIndex((row) => newerFirst(item, row) < 0)
  return place < 0 ? [...current, item] : current.toSpliced(place, 0, item)
}

/** Keeps values of the old row that the new one lacks, so that the tile does not change its size. */
export function keepTileSize(before: LibraryItem, after: LibraryItem): LibraryItem {
  const kept: Partial<LibraryItem> = {}
  if (!after.width && !after.height && before.width && before.height) {
    kept.width = before.width
    kept.height = before.height
  }
  if (!after.durationMs && before.durationMs) kept.durationMs = before.durationMs
  if (!after.followed && before.followed) kept.followed = before.followed
  if (!after.made && before.made) kept.made = before.made
  if (!after.createdBy && before.createdBy && before.id === after.id) {
    kept.createdBy = before.createdBy
  }
  return Object.keys(kept).length > 0 ? { ...after, ...kept } : after
}

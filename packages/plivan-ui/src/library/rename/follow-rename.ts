import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useEffectEvent } from 'react'
import { useRename } from './rename-item.ts'

/** Updates the rows on screen after a rename. Rows that are loaded later already have the new name. */
export function useFollowRename(rows: readonly LibraryItem[], replace: (row: LibraryItem) => void) {
  const onRenamed = useEffectEvent((renamed: LibraryItem) => {
    for (const row of rows) {
      const next = afterRename(row, renamed)
      if (next !== row) replace(next)
    }
  })
  useEffect(
    () =>
      useRename.subscribe(({ renamed }, before) => {
        if (renamed && renamed !== before.renamed) onRenamed(renamed)
      }),
    [],
  )
}

export function afterRename(row: LibraryItem, renamed: LibraryItem): LibraryItem {
  if (row.id === renamed.id) return { ...row, ...renamed }
  return isSameResult(row, renamed) && row.name !== renamed.name
    ? { ...row, name: renamed.name }
    : row
}

/**
 * Whether two files belong to one result and therefore share its name. A text version has its own
 * name.
 */
const isSameResult = (a: LibraryItem, b: LibraryItem) =>
  a.ticketId !== null &&
  a.ticketId === b.ticketId &&
  a.variantId === b.variantId &&
  !a.textVersion &&
  !b.textVersion

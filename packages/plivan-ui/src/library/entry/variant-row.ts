import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useState } from 'react'
import { api } from '../../core/api/api.ts'
import { isLibraryRowOf } from '../items/item-kind.ts'
import { useFollowRename } from '../rename/follow-rename.ts'
import type { WantedResult } from './library-view.ts'

/**
 * The Library row of a chat's result, or null if there is none. Each result is requested only once
 * while the view is open.
 */
export function useVariantRow(wanted: WantedResult | null) {
  const [found, setFound] = useState<ReadonlyMap<string, LibraryItem | null>>(new Map())
  const key = wanted && keyOf(wanted)
  const isOpen = wanted !== null
  const isKnown = key !== null && found.has(key)
  if (!isOpen && found.size > 0) setFound(new Map())

  useEffect(() => {
    if (!wanted || key === null || isKnown) return
    const reading = new AbortController()
    const { variantId, ticket, media, url, version = 1 } = wanted
    const settle = (row: LibraryItem | null) => {
      if (!reading.signal.aborted) setFound((known) => new Map(known).set(key, row))
    }
    api.library
      .ofVariant(variantId, { ticket, media, url, version }, reading.signal)
      // Without a row, the view shows the data that the chat has about the result.
      .then(settle, () => settle(null))
    return () => reading.abort()
    // The key contains every value that the request uses.
    // oxlint-disable-next-line react-hooks/exhaustive-deps
  }, [key, isKnown])

  return {
    row: key === null ? null : (found.get(key) ?? null),
    looking: key !== null && !isKnown,
  }
}

/** Null for a result that cannot have a row yet. */
const keyOf = ({ variantId, ticket, media, url, version }: WantedResult) =>
  ticket === null || url === null ? null : [ticket, variantId, media, url, version ?? ''].join('\0')

/**
 * Like `useVariantRow`, but includes later changes to the row, such as a new name. When the result
 * gets another file, the old row stays until the new one is found.
 */
export function useLatestRow(wanted: WantedResult | null) {
  const { row: found, looking } = useVariantRow(wanted)
  const [held, setHeld] = useState<{ variantId: string; found: LibraryItem; row: LibraryItem }>()
  if (wanted && found && found !== held?.found) {
    setHeld({ variantId: wanted.variantId, found, row: found })
  }
  const row = wanted && held?.variantId === wanted.variantId ? held.row : null
  const change = (changed: LibraryItem) =>
    setHeld((now) => (now && isLibraryRowOf(now.row, changed) ? { ...now, row: changed } : now))
  useFollowRename(row ? [row] : [], change)
  return { row, looking, change }
}

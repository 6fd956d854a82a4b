import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useCallback, useEffect, useState } from 'react'
import { useLocation } from 'react-router'
import { useLibraryView } from './entry/library-view.ts'
import { isLibraryRowOf } from './items/item-kind.ts'
import { useFollowRename } from './rename/follow-rename.ts'
import { deepLinkOf } from './review/deep-link.ts'

const NONE: readonly LibraryItem[] = []

/**
 * The latest copy of the item that is open over the page. It stays open if the list no longer shows
 * it, for example because a new name does not match the search. Changing the filter closes it, and
 * so does an address that opens something else.
 */
export function useOpenedItem(filterKey: string, items: readonly LibraryItem[]) {
  const { pathname } = useLocation()
  const isLinked = deepLinkOf(pathname) !== null
  const [held, setHeld] = useState<{ filterKey: string; item: LibraryItem } | null>(null)
  const listed = held && items.find(({ id }) => id === held.item.id)
  if (held && (isLinked || held.filterKey !== filterKey)) setHeld(null)
  else if (listed && listed !== held.item) setHeld({ filterKey, item: listed })
  useEffect(() => {
    if (isLinked) useLibraryView.getState().close()
  }, [isLinked, pathname])

  const setOpened = useCallback(
    (item: LibraryItem | null) => setHeld(item && { filterKey, item }),
    [filterKey],
  )
  /** Ignores a late answer about an item that is no longer shown. */
  const change = useCallback(
    (item: LibraryItem) =>
      setHeld((before) =>
        before && isLibraryRowOf(before.item, item) ? { ...before, item } : before,
      ),
    [],
  )
  const opened = held?.item ?? null
  useFollowRename(opened ? [opened] : NONE, change)
  return { opened, setOpened, change }
}

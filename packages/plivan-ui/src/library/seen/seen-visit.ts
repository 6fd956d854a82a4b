import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { createContext, use, useCallback, useEffect, useState } from 'react'
import { useStateSlot } from '../../core/slots/server-state.ts'
import { libraryItemKey, libraryItemUnfinished } from '../items/item-kind.ts'
import { LIBRARY_SEEN_KEY } from '../library-constants.ts'
import { libraryItemMadeAt, librarySeenHolds } from './seen-record.ts'
import { librarySeen } from './seen-session.ts'
import { createSeenWatcher } from './seen-watcher.ts'

/**
 * Determines what is new since the member's last visit. Items that are seen now stay marked as new
 * until the next visit.
 */
export function useLibrarySeenVisit() {
  const { status } = useStateSlot('user', LIBRARY_SEEN_KEY)
  const [opening, setOpening] = useState(librarySeen.current)
  if (!opening && status === 'ready') setOpening(librarySeen.current())
  const [watcher] = useState(() => createSeenWatcher(librarySeen.mark))

  const isOpen = opening !== null
  useEffect(() => {
    if (isOpen) librarySeen.begin()
  }, [isOpen])

  useEffect(() => {
    function onHidden() {
      if (!document.hidden) return
      librarySeen.keep()
      void librarySeen.send()
    }
    document.addEventListener('visibilitychange', onHidden)
    // Requests may fail while the page is closing, so the marks are stored for the next visit.
    window.addEventListener('pagehide', librarySeen.keep)
    return () => {
      document.removeEventListener('visibilitychange', onHidden)
      window.removeEventListener('pagehide', librarySeen.keep)
      watcher.stop()
      void librarySeen.send()
    }
  }, [watcher])

  const isNew = useCallback(
    (item: LibraryItem) => {
      const madeAt = libraryItemUnfinished(item) ? null : libraryItemMadeAt(item)
      return (
        opening !== null &&
        madeAt !== null &&
        !librarySeenHolds(opening, libraryItemKey(item), madeAt)
      )
    },
    [opening],
  )
  return { isNew, watch: watcher.watch, cover: watcher.pause, opened: markOpened }
}

function markOpened(item: LibraryItem) {
  const madeAt = libraryItemUnfinished(item) ? null : libraryItemMadeAt(item)
  if (madeAt !== null) librarySeen.mark(libraryItemKey(item), madeAt)
}

type Visit = ReturnType<typeof useLibrarySeenVisit>

/** If null, no tile is marked as new. */
export const LibrarySeenContext = createContext<Visit | null>(null)

/** Whether a tile is new, and the `ref` that detects when it has been seen. */
export function useLibraryNew(item: LibraryItem) {
  const visit = use(LibrarySeenContext)
  const isNew = visit?.isNew(item) ?? false
  const key = libraryItemKey(item)
  const madeAt = libraryItemMadeAt(item)
  const watch = visit?.watch
  const ref = useCallback(
    (element: Element | null) =>
      element && isNew && madeAt !== null ? watch?.(element, key, madeAt) : undefined,
    [watch, isNew, key, madeAt],
  )
  return { isNew, ref }
}

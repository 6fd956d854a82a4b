import { useCallback, useEffect, useState } from 'react'
import { useStore } from 'zustand'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { onServerBack } from '../../core/transport/server-news.ts'
import { type LibraryFeedFilter, libraryFeedKey } from './feed-filter.ts'
import type { FeedSupport } from './feed-state.ts'
import { createLibraryFeed, type LibraryFeed } from './library-feed.ts'

/** The items that a filter shows. A changed filter starts a new list. */
export function useLibraryFeed(filter: LibraryFeedFilter) {
  const key = libraryFeedKey(filter)
  const [held, setHeld] = useState(() => ({ key, feed: createLibraryFeed(filter) }))
  const current =
    held.key === key ? held : { key, feed: createLibraryFeed(filter, supportOf(held)) }
  if (current !== held) setHeld(current)
  const { feed } = current
  useEffect(() => feed.start(), [feed])
  useEffect(() => onServerBack(() => feed.store.getState().failed && feed.retry()), [feed])
  // Not every server reports what colleagues have added, and file URLs may have expired.
  useReadOnReturn(useCallback(() => feed.refresh({ quiet: true }), [feed]))
  return { ...useStore(feed.store), feed }
}

/** Passes what is known about the server's features on to the next list. */
function supportOf({ feed }: { feed: LibraryFeed }): FeedSupport {
  const state = feed.store.getState()
  return {
    textVersionSupported: state.textVersionSupported,
    createdByMeSupported: state.createdByMeSupported,
    createdBySupported: state.createdBySupported,
    archivedSupported: state.archivedSupported,
  }
}

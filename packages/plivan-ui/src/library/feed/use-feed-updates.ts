import { useState } from 'react'
import { useLibraryLiveRefresh } from '../entry/live-refresh.ts'
import { useImported } from '../import/use-imported.ts'
import { useFollowRename } from '../rename/follow-rename.ts'
import type { LibraryFeed } from './library-feed.ts'
import type { useLibraryFeed } from './use-library-feed.ts'
import { useRowUpdates } from './use-row-updates.ts'
import { useLibraryTextEvents } from './use-text-events.ts'
import { useLibraryTextPoll } from './use-text-poll.ts'

type Shown = Pick<ReturnType<typeof useLibraryFeed>, 'items'> & { feed: LibraryFeed }

/**
 * Keeps a list up to date. Returns a revision number that grows whenever something may have
 * changed.
 */
export function useFeedUpdates({ items, feed }: Shown) {
  const [revision, setRevision] = useState(0)
  function refresh() {
    feed.refresh({ quiet: true })
    setRevision((before) => before + 1)
  }
  useLibraryLiveRefresh(refresh)
  useRowUpdates(refresh)
  useImported(refresh)
  useLibraryTextEvents(items, feed.replace, feed.placeTextVersion)
  useLibraryTextPoll(items, feed.replace)
  useFollowRename(items, feed.replace)
  return revision
}

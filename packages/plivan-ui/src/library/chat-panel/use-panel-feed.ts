import { useEffect, useEffectEvent, useRef } from 'react'
import { useLibraryView } from '../entry/library-view.ts'
import type { LibraryFeedFilter } from '../feed/feed-filter.ts'
import { useLibraryFeed } from '../feed/use-library-feed.ts'
import { useLibraryTextPoll } from '../feed/use-text-poll.ts'
import { useFollowRename } from '../rename/follow-rename.ts'
import type { PanelList } from './panel-view.tsx'

/** A Library list that refreshes silently when the chat has made something. */
export function usePanelFeed(filter: LibraryFeedFilter, made: string) {
  const state = useLibraryFeed(filter)
  const { feed, items } = state
  useFollowRename(items, feed.replace)
  useLibraryTextPoll(items, feed.replace)
  // Applies changes made in the item view to this list too. A row that is already in the list is
  // not a change: replacing it would make it count as newer than a pending response.
  useEffect(
    () =>
      useLibraryView.subscribe(({ item, inLibrary }, before) => {
        if (item && inLibrary && before.item && !feed.rows().includes(item)) feed.replace(item)
      }),
    [feed],
  )
  // Updates the item view if it shows an unfinished item that has a newer row in this list.
  useEffect(() => {
    const { item, replace } = useLibraryView.getState()
    const listed = item?.verdict === 'rendering' && items.find(({ id }) => id === item.id)
    if (listed && listed !== item) replace(listed)
  }, [items])
  const known = useRef(made)
  useEffect(() => {
    if (known.current !== made) feed.refresh({ quiet: true })
    known.current = made
  }, [made, feed])
  return state
}

export const panelListOf = ({
  status,
  error,
  hasNextPage,
  feed,
}: ReturnType<typeof useLibraryFeed>): PanelList => ({
  loading: status === 'loading',
  loadingMore: status === 'loading-more',
  error: status === 'error' ? error : null,
  hasNextPage,
  loadMore: feed.loadMore,
  retry: feed.retry,
})

/** Requests the next page after each page that has loaded, as long as more is wanted. */
export function useAutoLoadMore(isWanted: boolean, pages: number, readOn: () => void) {
  const ask = useEffectEvent(readOn)
  useEffect(() => {
    if (isWanted) ask()
  }, [isWanted, pages])
}

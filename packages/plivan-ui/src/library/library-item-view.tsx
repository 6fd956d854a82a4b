import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect } from 'react'
import { LibraryVideoView } from './entry/library-video-view.tsx'
import type { useLibraryFeed } from './feed/use-library-feed.ts'
import { libraryExtraKindOf } from './items/item-kind.ts'
import { ExtraView } from './view/extra-view.tsx'
import { itemWalk } from './view/item-walk.ts'

/** Loads the next page when the open item is this close to the end of the list. */
const READ_AHEAD = 10

interface LibraryItemViewProps {
  /** Null closes the view. */
  item: LibraryItem | null
  list: ReturnType<typeof useLibraryFeed>
  onOpen: (item: LibraryItem) => void
  onChanged: (item: LibraryItem) => void
  onClose: () => void
}

/** The opened item in full. The arrow keys step through the list behind it. */
export function LibraryItemView({ item, list, onOpen, onChanged, onClose }: LibraryItemViewProps) {
  const { items, total, hasNextPage, status, feed } = list
  const isExtra = item !== null && libraryExtraKindOf(item) !== null
  const unread = hasNextPage ? total && Math.max(total - items.length, 1) : 0
  const isNearEnd = item !== null && items.slice(-READ_AHEAD).some(({ id }) => id === item.id)
  const wantsMore = isNearEnd && hasNextPage && status === 'ready'
  useEffect(() => {
    if (wantsMore) feed.loadMore()
  }, [wantsMore, feed])
  return (
    <>
      <LibraryVideoView
        item={isExtra ? null : item}
        items={items}
        walk={item ? itemWalk(items, item, onOpen, unread) : undefined}
        onOpen={onOpen}
        onChanged={onChanged}
        onClose={onClose}
      />
      <ExtraView item={isExtra ? item : null} onClose={onClose} />
    </>
  )
}

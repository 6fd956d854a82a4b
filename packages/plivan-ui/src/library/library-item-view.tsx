import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { libraryExtraKindOf } from './items/item-kind.ts'
import { ExtraView } from './view/extra-view.tsx'
import { itemWalk } from './view/item-walk.ts'
import { LibraryVideoView } from './view/library-video-view.tsx'

interface LibraryItemViewProps {
  /** Null closes the view. */
  item: LibraryItem | null
  items: readonly LibraryItem[]
  onOpen: (item: LibraryItem) => void
  onChanged: (item: LibraryItem) => void
  onClose: () => void
}

/** The opened item in full. The arrow keys lead through the list behind it. */
export function LibraryItemView({ item, items, onOpen, onChanged, onClose }: LibraryItemViewProps) {
  const isExtra = item !== null && libraryExtraKindOf(item) !== null
  return (
    <>
      <LibraryVideoView
        item={isExtra ? null : item}
        items={items}
        walk={item ? itemWalk(items, item, onOpen) : undefined}
        onOpen={onOpen}
        onChanged={onChanged}
        onClose={onClose}
      />
      <ExtraView item={isExtra ? item : null} onClose={onClose} />
    </>
  )
}

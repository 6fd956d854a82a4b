import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { ViewWalk } from '../../kit/watch/view-keys.ts'
import type { ItemVersions } from './versions/use-item-versions.ts'

/** What every kind of file needs to be shown in full. */
export interface ViewBodyProps {
  item: LibraryItem
  /** False for a result of a chat that has no row in the Library. */
  inLibrary: boolean
  /** The rows that the caller holds. */
  items: readonly LibraryItem[]
  /** The way through a list, which the arrow keys take. */
  walk: ViewWalk | undefined
  versions: ItemVersions
  onOpen: (item: LibraryItem) => void
  /** Gets the rows that the view has changed. */
  onChanged: (item: LibraryItem) => void
}

import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { ReactNode } from 'react'
import type { ViewWalk } from '../../kit/watch/view-keys.ts'
import type { LibraryTileTag } from '../items/tile-tag.ts'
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
  onClose: () => void
  /** Gets the rows that the view has changed. */
  onChanged: (item: LibraryItem) => void
  /** What the item is called beside its name; by itself the view asks the board. */
  tag?: LibraryTileTag | null | undefined
  autoPlay?: boolean | undefined
  /** What is said of an item without a file. */
  placeholder?: string | undefined
  /** By lower-case letter. */
  shortcuts?: Record<string, () => void> | undefined
  /** Lies over a picture, or over the first of several key frames. */
  marks?: ReactNode
  /** Takes the place of the view's own offer of the editor. */
  editor?: ReactNode
  /** Takes the place of the view's own music switch. */
  music?: ReactNode
  /** A decision on the item, above all else that can be done. */
  yes?: ReactNode
  /** What else is known about the item, below the rest. */
  more?: ReactNode
}

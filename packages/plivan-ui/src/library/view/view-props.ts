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
  /** Steps through a list with the arrow keys. */
  walk: ViewWalk | undefined
  versions: ItemVersions
  onOpen: (item: LibraryItem) => void
  onClose: () => void
  /** Gets the rows that the view has changed. */
  onChanged: (item: LibraryItem) => void
  /** The tag beside the item's name. If undefined, the view works it out from the board. */
  tag?: LibraryTileTag | null | undefined
  autoPlay?: boolean | undefined
  /** The text for an item without a file. */
  placeholder?: string | undefined
  /** Keyed by lower-case letter. */
  shortcuts?: Record<string, () => void> | undefined
  /** Shown on top of a picture, or of the first of several key frames. */
  marks?: ReactNode
  /** Replaces the view's own offer of the editor. */
  editor?: ReactNode
  /** Replaces the view's own music switch. */
  music?: ReactNode
  /** Asks for a decision on the item, above all other actions. */
  yes?: ReactNode
  /** What else is known about the item, below the rest. */
  more?: ReactNode
}

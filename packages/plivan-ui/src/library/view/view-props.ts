import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { ReactNode } from 'react'
import type { ViewWalk } from '../../kit/watch/view-keys.ts'
import type { LibraryTileTag } from '../items/tile-tag.ts'
import type { ItemVersions } from './versions/use-item-versions.ts'

/** The props that the views of all kinds of files share. */
export interface ViewBodyProps {
  item: LibraryItem
  /** False for a result of a chat that has no row in the Library. */
  inLibrary: boolean
  /** The rows that the caller has loaded. */
  items: readonly LibraryItem[]
  /** Steps through a list with the arrow keys. */
  walk: ViewWalk | undefined
  versions: ItemVersions
  onOpen: (item: LibraryItem) => void
  onClose: () => void
  /** Called with each row that the view has changed. */
  onChanged: (item: LibraryItem) => void
  /** The tag next to the item's name. If undefined, the view derives it from the board. */
  tag?: LibraryTileTag | null | undefined
  autoPlay?: boolean | undefined
  /** The text for an item without a file. */
  placeholder?: string | undefined
  /** Keyboard shortcuts by lower-case letter. */
  shortcuts?: Record<string, () => void> | undefined
  /** Shown on top of a picture, or of the first of several key frames. */
  marks?: ReactNode
  /** Replaces the view's own button for the editor. */
  editor?: ReactNode
  /** Replaces the view's own music switch. */
  music?: ReactNode
  /** Asks for a verdict on the item, above all other actions. */
  yes?: ReactNode
  /** Additional information about the item, at the bottom. */
  more?: ReactNode
}

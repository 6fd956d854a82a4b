import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { ComponentType } from 'react'
import type { TextEditorWayIn } from './text-editor-request.ts'

export interface TextEditorHostProps {
  /** The item to edit; null closes the editor. */
  assetId: string | null
  /** The navigation state, normally a `TextEditorRequest`. */
  state: unknown
  /** The rows that the Library page shows. */
  listed: readonly LibraryItem[]
  onLeave: () => void
  onSaved: (item: LibraryItem, from: TextEditorWayIn | null) => void
}

/**
 * The editor depends on the Library, so the Library page receives it as a component instead of
 * importing it.
 */
export type TextEditorHost = ComponentType<TextEditorHostProps>

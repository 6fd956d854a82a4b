import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { ComponentType } from 'react'
import type { TextEditorWayIn } from './text-editor-request.ts'

export interface TextEditorHostProps {
  /** What is edited; null closes the editor. */
  assetId: string | null
  /** What came along with the address. */
  state: unknown
  /** The rows that the Library's page shows. */
  listed: readonly LibraryItem[]
  onLeave: () => void
  onSaved: (item: LibraryItem, from: TextEditorWayIn | null) => void
}

/** The editor stands above the Library, whose page is handed it. */
export type TextEditorHost = ComponentType<TextEditorHostProps>

import type { LibraryTextEdits } from '@plivan/contract/records/library-text.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'

/** From where the text editor is opened, for reports. */
export const TEXT_EDITOR_WAYS_IN = ['card_menu', 'item_view', 'chat', 'review', 'upload'] as const
export type TextEditorWayIn = (typeof TEXT_EDITOR_WAYS_IN)[number]

/** An upload is shown whole, what was made for the frame fills it. */
export type TextEditorFit = 'contain' | 'cover'

/**
 * Goes with the address of the editor. It outlives a reload and may then be old, so the editor reads
 * it with care.
 */
export interface TextEditorRequest {
  from: TextEditorWayIn
  title?: string
  /** The version of the item to edit, if it is not the one in use. */
  version?: number | null
  /** The version with text that is edited again. */
  textVersionId?: string
  /** What lies on that. */
  layers?: readonly object[]
  edits?: LibraryTextEdits | null
  /** The spoken words, from which captions can be made. */
  script?: string | null
  fit?: TextEditorFit
  size?: { width: number; height: number } | null
}

export const textEditorFit = ({ source }: Pick<LibraryItem, 'source'>): TextEditorFit =>
  source === 'upload' ? 'contain' : 'cover'

export const textEditorSize = ({ width, height }: Pick<LibraryItem, 'width' | 'height'>) =>
  width && height ? { width, height } : null

/** What every report of an opened editor says. */
export const openedFacts = ({ fit, layers, edits, script }: Partial<TextEditorRequest>) => ({
  asset_source: fit === 'contain' ? 'upload' : 'plivan',
  reopening_text_version: Boolean(layers?.length || edits),
  existing_layer_count: layers?.length ?? 0,
  has_script: Boolean(script),
})

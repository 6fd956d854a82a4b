import type { LibraryTextEdits } from '@plivan/contract/records/library-text.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'

/** The places from which the text editor can be opened, as named in product events. */
export const TEXT_EDITOR_WAYS_IN = ['card_menu', 'item_view', 'chat', 'review', 'upload'] as const
export type TextEditorWayIn = (typeof TEXT_EDITOR_WAYS_IN)[number]

/** An upload is shown whole; a creative that was made for the frame fills it. */
export type TextEditorFit = 'contain' | 'cover'

/**
 * The navigation state of the editor's address. It survives a reload and may then be out of date,
 * so the editor validates it.
 */
export interface TextEditorRequest {
  from: TextEditorWayIn
  title?: string
  /** The version of the item to edit, if it is not the current one. */
  version?: number | null
  /**
   * The text version to edit again. The editor's address then names the item that it was made from.
   */
  textVersionId?: string
  /** The layers of the text version in `textVersionId`. */
  layers?: readonly object[]
  edits?: LibraryTextEdits | null
  /** The spoken text, from which captions can be made. */
  script?: string | null
  fit?: TextEditorFit
  size?: { width: number; height: number } | null
}

export const textEditorFit = ({ source }: Pick<LibraryItem, 'source'>): TextEditorFit =>
  source === 'upload' ? 'contain' : 'cover'

export const textEditorSize = ({ width, height }: Pick<LibraryItem, 'width' | 'height'>) =>
  width && height ? { width, height } : null

/** The properties that every `editor_opened` event has in common. */
export const openedFacts = ({ fit, layers, edits, script }: Partial<TextEditorRequest>) => ({
  asset_source: fit === 'contain' ? 'upload' : 'plivan',
  reopening_text_version: Boolean(layers?.length || edits),
  existing_layer_count: layers?.length ?? 0,
  has_script: Boolean(script),
})

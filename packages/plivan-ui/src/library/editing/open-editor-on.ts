import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { api } from '../../core/api/api.ts'
import { isNotFound } from '../../core/errors/api-error.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import type { useOpenTextEditor } from '../entry/open-text-editor.ts'
import {
  textEditorFit,
  textEditorSize,
  type TextEditorWayIn,
} from '../entry/text-editor-request.ts'
import { EDITING_COPY } from './editing-copy.ts'
import { hasTextFrame } from './text-offer.ts'

/**
 * Opens the editor on an item or, if the item already has text, on its original. `madeFrom` is the
 * name of that original. A video with another aspect ratio is refused, since it would get black
 * bars. `isWanted` is checked again once the file or the original has been read.
 */
export async function openEditorOn(
  open: ReturnType<typeof useOpenTextEditor>,
  item: LibraryItem,
  from: TextEditorWayIn,
  isWanted = { current: true },
  madeFrom?: string,
) {
  const { id, name, textVersion } = item
  const request = { from, script: item.script ?? null, fit: textEditorFit(item) }
  if (!textVersion) {
    if (item.media === 'video' && !(await hasTextFrame(item))) {
      return showFailure(EDITING_COPY.chat.otherFrame(name), 'library_text_other_frame')
    }
    if (!isWanted.current) return
    return open(id, { ...request, title: name, size: textEditorSize(item) })
  }
  // Text is edited on the original item, which may have been deleted.
  const { from: source, fromVersion: version, layers, edits } = textVersion
  if (!source) return
  const original = await readOriginal(source)
  if (original === 'gone') {
    return showFailure(EDITING_COPY.sourceGone, 'library_text_source_gone')
  }
  if (!isWanted.current) return
  const again = { textVersionId: id, version, layers, edits: edits ?? null }
  open(source, { ...request, title: madeFrom, ...again }, { item: original })
}

/** If the request fails, the editor opens anyway and reports what it cannot load. */
const readOriginal = (id: string) =>
  api.library.asset(id).catch((error: unknown) => (isNotFound(error) ? 'gone' : null))

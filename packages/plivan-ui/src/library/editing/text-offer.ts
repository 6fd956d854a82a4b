import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { fileShape, readFileShape, type ShapedFile } from '../items/file-shape.ts'
import { libraryKindOf } from '../items/item-kind.ts'

/** The only aspect ratio that the editor supports. */
export const TEXT_FRAME = '9:16'

export type TextOffer = 'add' | 'edit'

/** True until a list response says otherwise. Older servers cannot save the editor's results. */
let serverTakesText = true
export const noteTextSupport = (isSupported: boolean) => {
  serverTakesText = isSupported
}
onSignOut(() => noteTextSupport(true))

/** Whether text can be added to an item or changed on it. Null if neither is possible. */
export function libraryTextOffer(item: LibraryItem): TextOffer | null {
  const { verdict, textVersion, media } = item
  if (!serverTakesText || verdict === 'rendering' || libraryKindOf(item) === 'key_frames')
    return null
  if (textVersion) return textVersion.status === 'ready' && textVersion.from ? 'edit' : null
  return media === 'image' || isTextFrame(fileShape(item)) ? 'add' : null
}

/** A file of unknown shape was most likely made for phones. */
const isTextFrame = (shape: string | null) => !shape || shape === TEXT_FRAME

/**
 * Whether the editor supports the shape of a video. Reads the file itself if its size was not
 * recorded.
 */
export const hasTextFrame = async (video: ShapedFile) => isTextFrame(await readFileShape(video))

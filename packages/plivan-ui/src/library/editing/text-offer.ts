import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { aspectLabel } from '../items/aspect-label.ts'
import { libraryKindOf } from '../items/item-kind.ts'

/** The shape of everything that the editor puts text on. */
export const TEXT_FRAME = '9:16'

export type TextOffer = 'add' | 'edit'

/** Whether text can be put on an item, or the text that is on it can be changed. */
export function libraryTextOffer(item: LibraryItem): TextOffer | null {
  const { verdict, textVersion, media } = item
  if (verdict === 'rendering' || libraryKindOf(item) === 'key_frames') return null
  if (textVersion) return textVersion.status === 'ready' && textVersion.from ? 'edit' : null
  return media === 'image' || hasTextFrame(item) ? 'add' : null
}

/** Older rows do not tell their shape; those were all made for phones. */
export function hasTextFrame({ width, height, aspect }: LibraryItem) {
  const shape = width && height ? aspectLabel(width, height) : aspect
  return !shape || shape === TEXT_FRAME
}

import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { mediaSize } from '../../kit/media/media-size.ts'
import { aspectLabel } from './aspect-label.ts'

export type ShapedFile = Pick<LibraryItem, 'media' | 'url'> &
  Partial<Pick<LibraryItem, 'aspect' | 'width' | 'height'>>

/** The aspect ratios of files whose size was measured, by URL. */
const seen = new Map<string, string>()
onSignOut(() => seen.clear())

export function noteFileShape(url: string, width: number, height: number) {
  const shape = aspectLabel(width, height)
  if (shape) seen.set(url, shape)
}

const shapeOnRecord = ({ url, width, height }: ShapedFile) =>
  (width && height ? aspectLabel(width, height) : null) ?? seen.get(url) ?? null

/**
 * The aspect ratio, such as "9:16", or null if unknown. The file's own size takes precedence, since
 * it may differ from what was ordered.
 */
export const fileShape = (file: ShapedFile) => shapeOnRecord(file) ?? file.aspect ?? null

/** Like `fileShape`, but measures the file if its size is not known yet. */
export async function readFileShape(file: ShapedFile) {
  if (!shapeOnRecord(file)) {
    const size = await mediaSize({ kind: file.media, url: file.url }).catch(() => null)
    if (size) noteFileShape(file.url, size.width, size.height)
  }
  return fileShape(file)
}

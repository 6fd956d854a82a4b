import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { mediaSize } from '../../kit/media/media-size.ts'
import { aspectLabel } from './aspect-label.ts'

export type ShapedFile = Pick<LibraryItem, 'media' | 'url'> &
  Partial<Pick<LibraryItem, 'aspect' | 'width' | 'height'>>

/** The shapes of the files that were looked at, by their address. */
const seen = new Map<string, string>()
onSignOut(() => seen.clear())

export function noteFileShape(url: string, width: number, height: number) {
  const shape = aspectLabel(width, height)
  if (shape) seen.set(url, shape)
}

const shapeOnRecord = ({ url, width, height }: ShapedFile) =>
  (width && height ? aspectLabel(width, height) : null) ?? seen.get(url) ?? null

/** Such as "9:16", as far as it is known. What was ordered need not be what the file has. */
export const fileShape = (file: ShapedFile) => shapeOnRecord(file) ?? file.aspect ?? null

/** The same, asking the file itself where nobody has looked at it yet. */
export async function readFileShape(file: ShapedFile) {
  if (!shapeOnRecord(file)) {
    const size = await mediaSize({ kind: file.media, url: file.url }).catch(() => null)
    if (size) noteFileShape(file.url, size.width, size.height)
  }
  return fileShape(file)
}

import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { formatLength } from '../../../lib/format-time.ts'
import { cardDateTime } from '../../items/item-words.ts'
import { VIEW_COPY as COPY } from '../view-copy.ts'

export interface PixelSize {
  width: number
  height: number
}

export interface ItemFact {
  label: string
  value: string
  /** Whether the fact takes a whole line. */
  wide?: boolean
}

interface Known {
  size: PixelSize | null
  /** The length of a video in seconds. */
  length?: number | undefined
  maker: string | null
  inLibrary: boolean
}

/** The known facts about an item. Unknown ones are left out. */
export function itemFacts(
  { castName, format, media, createdAt }: LibraryItem,
  { size, length, maker, inLibrary }: Known,
): ItemFact[] {
  const typeLabel = media === 'video' ? COPY.facts.videoType : COPY.facts.pictureType
  const facts: (readonly [string, string | null | undefined])[] = [
    [COPY.facts.person, castName?.trim()],
    [typeLabel, format && typeWords(format)],
    [COPY.facts.size, size && COPY.size(size.width, size.height)],
    [COPY.facts.length, length ? formatLength(length) : null],
    [COPY.facts.made, inLibrary ? cardDateTime(createdAt) : null],
    [COPY.facts.by, maker],
  ]
  return facts.flatMap(([label, value]) => (value ? { label, value } : []))
}

/** "product_close-up" becomes "Product close up". */
function typeWords(format: string) {
  const words = format.replace(/[-_]+/g, ' ').trim()
  return words.charAt(0).toUpperCase() + words.slice(1)
}

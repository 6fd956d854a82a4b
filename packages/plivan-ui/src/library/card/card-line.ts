import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { cardDate, cardLength } from '../items/item-words.ts'

interface CardFacts {
  length: string | undefined
  hasAction: boolean
  /** The cost per purchase of the item's ads, in words. */
  performance: string | null
}

/**
 * The line below the name, such as "Amber candle · Nov 5". The length replaces the date if an
 * action hides it on the picture, and the cost per purchase replaces both.
 */
export function cardLine(
  item: LibraryItem,
  productName: string | null,
  { length, hasAction, performance }: CardFacts,
) {
  const detail = performance ?? ((hasAction && length) || cardDate(item.createdAt))
  return [productName, detail].filter(Boolean).join(' · ')
}

/** The length of a video, such as "0:09". Undefined for a picture or if the length is unknown. */
export function itemLength({ media, durationMs }: LibraryItem, measured: number | undefined) {
  if (media !== 'video') return undefined
  const seconds = measured ?? (durationMs ? durationMs / 1000 : undefined)
  return seconds === undefined ? undefined : cardLength(seconds)
}

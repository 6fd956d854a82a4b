import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { cardDate, cardLength } from '../items/item-words.ts'

interface CardFacts {
  length: string | undefined
  hasAction: boolean
  /** How its ads do. */
  performance: string | null
}

/**
 * "Amber candle · Nov 5". While an action stands on the picture, the length comes here; once ads of
 * it sell, what matters is how well.
 */
export function cardLine(
  item: LibraryItem,
  productName: string | null,
  { length, hasAction, performance }: CardFacts,
) {
  const detail = performance ?? ((hasAction && length) || cardDate(item.createdAt))
  return [productName, detail].filter(Boolean).join(' · ')
}

/** "0:09", or undefined for a picture and for a length that nobody knows. */
export function itemLength({ media, durationMs }: LibraryItem, measured: number | undefined) {
  if (media !== 'video') return undefined
  const seconds = measured ?? (durationMs ? durationMs / 1000 : undefined)
  return seconds === undefined ? undefined : cardLength(seconds)
}

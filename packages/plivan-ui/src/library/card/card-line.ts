import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { cardDate, cardLength } from '../items/item-words.ts'

interface CardFacts {
  length: string | undefined
  hasAction: boolean
  /** What a purchase through its ads costs, in words. */
  performance: string | null
}

/**
 * "Amber candle · Nov 5". The length replaces the date if an action covers it on the picture, and
 * the cost of a purchase through its ads replaces both.
 */
export function cardLine(
  item: LibraryItem,
  productName: string | null,
  { length, hasAction, performance }: CardFacts,
) {
  const detail = performance ?? ((hasAction && length) || cardDate(item.createdAt))
  return [productName, detail].filter(Boolean).join(' · ')
}

/** "0:09", or undefined for a picture and for an unknown length. */
export function itemLength({ media, durationMs }: LibraryItem, measured: number | undefined) {
  if (media !== 'video') return undefined
  const seconds = measured ?? (durationMs ? durationMs / 1000 : undefined)
  return seconds === undefined ? undefined : cardLength(seconds)
}

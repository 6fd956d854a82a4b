import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { cardDate, cardLength } from '../items/item-words.ts'

/** "Amber candle · Nov 5". While an action stands on the picture, the length comes here. */
export function cardLine(
  item: LibraryItem,
  productName: string | null,
  { length, hasAction }: { length: string | undefined; hasAction: boolean },
) {
  const detail = (hasAction && length) || cardDate(item.createdAt)
  return [productName, detail].filter(Boolean).join(' · ')
}

/** "0:09", or undefined for a picture and for a length that nobody knows. */
export function itemLength({ media, durationMs }: LibraryItem, measured: number | undefined) {
  if (media !== 'video') return undefined
  const seconds = measured ?? (durationMs ? durationMs / 1000 : undefined)
  return seconds === undefined ? undefined : cardLength(seconds)
}

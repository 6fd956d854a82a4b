import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { ViewWalk } from '../../kit/watch/view-keys.ts'
import { libraryIsAd } from '../items/item-kind.ts'

/**
 * Steps through a list of items, skipping those that are unfinished or not ads. `unread` is the
 * number of items that are not loaded yet, or null if unknown.
 */
export function itemWalk(
  items: readonly LibraryItem[],
  shown: LibraryItem,
  onShow: (item: LibraryItem) => void,
  unread: number | null = 0,
): ViewWalk | undefined {
  const open = items.filter((item) => item.verdict !== 'rendering' && libraryIsAd(item))
  const place = open.findIndex(({ id }) => id === shown.id)
  if (place < 0 || (open.length < 2 && unread === 0)) return undefined
  const [before, next] = [open[place - 1], open[place + 1]]
  return {
    index: place + 1,
    total: unread === null ? null : open.length + unread,
    ...(before && { onPrev: () => onShow(before) }),
    ...(next && { onNext: () => onShow(next) }),
  }
}

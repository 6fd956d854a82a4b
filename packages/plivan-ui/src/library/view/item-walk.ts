import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { ViewWalk } from '../../kit/watch/view-keys.ts'
import { libraryIsAd } from '../items/item-kind.ts'

/** The way through a list of items. What is still being made and what is no ad is passed over. */
export function itemWalk(
  items: readonly LibraryItem[],
  shown: LibraryItem,
  onShow: (item: LibraryItem) => void,
): ViewWalk | undefined {
  const open = items.filter((item) => item.verdict !== 'rendering' && libraryIsAd(item))
  const place = open.findIndex(({ id }) => id === shown.id)
  if (place < 0 || open.length < 2) return undefined
  const [before, next] = [open[place - 1], open[place + 1]]
  return {
    index: place + 1,
    total: open.length,
    ...(before && { onPrev: () => onShow(before) }),
    ...(next && { onNext: () => onShow(next) }),
  }
}

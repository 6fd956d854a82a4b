import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useReviewQueue } from '../../work/results/review-queue.ts'
import { libraryTextPending } from '../items/text-version.ts'
import { ticketOf } from '../items/ticket-of.ts'
import { chatLibraryHeld, libraryTileTag } from '../items/tile-tag.ts'
import type { TileStatus } from './panel-tiles.ts'

/** Returns a function that determines an item's status for the panel's filters. */
export function useTileStatus() {
  const queue = useReviewQueue()
  const tickets = usePlivan((state) => state.tickets)
  return (item: LibraryItem): TileStatus => {
    const text = libraryTextPending(item)
    if (item.verdict === 'rendering' || text === 'rendering') return 'generating'
    if (text === 'failed') return 'draft'
    if (chatLibraryHeld(item, queue)) return 'review'
    const tag = libraryTileTag(item, false, ticketOf(tickets, item.ticketId), false)
    return tag === 'rejected' || tag === 'draft' ? tag : 'ready'
  }
}

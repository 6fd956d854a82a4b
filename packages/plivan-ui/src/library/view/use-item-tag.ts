import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useReviewQueue } from '../../work/results/review-queue.ts'
import { useTicketOf } from '../items/ticket-of.ts'
import { chatLibraryHeld, libraryTileTag } from '../items/tile-tag.ts'

/** What the item's tile says of it. */
export function useItemTag(item: LibraryItem) {
  const isWaiting = chatLibraryHeld(item, useReviewQueue())
  return libraryTileTag(item, isWaiting, useTicketOf(item.ticketId))
}

import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useReviewQueue } from '../../work/results/review-queue.ts'
import { useTicketOf } from '../items/ticket-of.ts'
import { chatLibraryHeld, libraryTileTag } from '../items/tile-tag.ts'
import { useChatArchivedOf } from '../items/use-chat-archived-of.ts'

/** The tag that the item's tile shows. */
export function useItemTag(item: LibraryItem) {
  const isWaiting = chatLibraryHeld(item, useReviewQueue())
  const ticket = useTicketOf(item.ticketId)
  // Archived chats are not on the board.
  const isArchived = useChatArchivedOf(item.ticketId !== null && !ticket)
  return libraryTileTag(item, isWaiting, ticket, isArchived(item) || undefined)
}

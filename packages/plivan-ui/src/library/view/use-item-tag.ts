import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useMemo } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { reviewQueue } from '../../tasks/entry/review-queue.ts'
import { useTicketOf } from '../items/ticket-of.ts'
import { chatLibraryHeld, libraryTileTag } from '../items/tile-tag.ts'

/** What the item's tile says of it. */
export function useItemTag(item: LibraryItem) {
  const tickets = usePlivan((state) => state.tickets)
  const queue = useMemo(() => reviewQueue(tickets), [tickets])
  return libraryTileTag(item, chatLibraryHeld(item, queue), useTicketOf(item.ticketId))
}

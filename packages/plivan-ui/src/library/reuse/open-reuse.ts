import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useNavigate } from 'react-router'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { api } from '../../core/api/api.ts'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { summaryOfSnapshot } from '../../core/store/summary-of-snapshot.ts'
import { useStillWaits } from '../../kit/watch/still-waits.ts'
import { reviewQueue } from '../../work/results/review-queue.ts'
import { taskDeclineState } from '../../work/start/chat-arrival.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { reviewHandleOf } from '../items/review-handle.ts'
import { ticketOf } from '../items/ticket-of.ts'
import { useLibraryEdit, useRecreate } from './reused-item.ts'

export function openRecreate(item: LibraryItem) {
  if (!lockHolds('make', 'library_recreate')) useRecreate.getState().open(item)
}

/**
 * Asks for a change. What waits for a verdict is changed in its chat, where that costs nothing.
 * `onLeave` closes the view in which the operator asked.
 */
export function useOpenLibraryEdit(onLeave?: () => void) {
  const navigate = useNavigate()
  const stillWaits = useStillWaits()
  return async (item: LibraryItem) => {
    const review = await reviewOf(item)
    if (!stillWaits.current) return
    onLeave?.()
    if (review) {
      const { ticketId, variantId: id } = review
      const state = { ...taskSourceState('library'), ...taskDeclineState({ id, ticketId }) }
      void navigate(ROUTES.task(ticketId), { state })
    } else if (!lockHolds('make', 'library_edit')) {
      useLibraryEdit.getState().open(item)
    }
  }
}

/** Where the verdict on an item is given, or null for one that waits for none. */
async function reviewOf(item: LibraryItem) {
  const { verdict, ticketId: remoteId } = item
  if (verdict !== 'pending' || remoteId === null) return null
  const { tickets } = usePlivan.getState()
  // The board does not show the chats of colleagues.
  const read = ticketOf(tickets, remoteId)
    ? null
    : await api.tickets.get(remoteId).catch(() => null)
  const held = read ? { [read.ticket.id]: { ...summaryOfSnapshot(read), remoteId } } : tickets
  return reviewHandleOf(item, reviewQueue(held), held)
}

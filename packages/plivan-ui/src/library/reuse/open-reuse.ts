import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useNavigate } from 'react-router'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { api } from '../../core/api/api.ts'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { readingTime, toast } from '../../kit/layers/toast.tsx'
import { useStillWaits } from '../../kit/watch/still-waits.ts'
import { gatePending } from '../../work/results/to-review.ts'
import { taskDeclineState } from '../../work/start/chat-arrival.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { ticketOf } from '../items/ticket-of.ts'
import { REUSE_COPY } from './reuse-copy.ts'
import { useLibraryEdit, useRecreate } from './reused-item.ts'

const LATER = REUSE_COPY.edit.later

export function openRecreate(item: LibraryItem) {
  if (!lockHolds('make', 'library_recreate')) useRecreate.getState().open(item)
}

/**
 * Returns a function that opens the dialog for changing an item. An item that is waiting for a
 * verdict is changed in its chat instead, where changes are free. `onLeave` closes the view from
 * which the operator came.
 */
export function useOpenLibraryEdit(onLeave?: () => void) {
  const navigate = useNavigate()
  const stillWaits = useStillWaits()
  return async (item: LibraryItem) => {
    const review = await reviewOf(item)
    if (!stillWaits.current) return
    if (review && !review.takesWords) {
      toast.info(LATER, { duration: readingTime(LATER) })
      return
    }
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

/**
 * The chat in which the item is waiting for its verdict, or null. `takesWords` is false until the
 * run has finished its other results too.
 */
async function reviewOf({ verdict, ticketId: remoteId, variantId }: LibraryItem) {
  if (verdict !== 'pending' || remoteId === null) return null
  // The board does not show the chats of colleagues.
  const ticket =
    ticketOf(usePlivan.getState().tickets, remoteId) ??
    (await api.tickets.get(remoteId).catch(() => null))?.ticket
  const isOpen =
    ticket?.archivedAt === null &&
    EXECUTION_IN_FLIGHT.includes(ticket.execution.status) &&
    ticket.variants.some(({ id, status }) => id === variantId && status === 'pending')
  if (!isOpen) return null
  const takesWords = gatePending(ticket).some(({ id }) => id === variantId)
  return { ticketId: ticket.id, variantId, takesWords }
}

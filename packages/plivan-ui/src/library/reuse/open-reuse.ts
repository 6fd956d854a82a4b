import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useNavigate } from 'react-router'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { api } from '../../core/api/api.ts'
import { isNotFound } from '../../core/errors/api-error.ts'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { readingTime, toast } from '../../kit/layers/toast.tsx'
import { useStillWaits } from '../../kit/watch/still-waits.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { gatePending } from '../../work/results/to-review.ts'
import { taskDeclineState } from '../../work/start/chat-arrival.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { libraryItemAtVersion } from '../entry/item-at-version.ts'
import { ticketOf } from '../items/ticket-of.ts'
import { REUSE_COPY } from './reuse-copy.ts'
import { canRecreate } from './reuse-tickets.ts'
import { useLibraryEdit, useRecreate } from './reused-item.ts'

const LATER = REUSE_COPY.edit.later
const IN_REVIEW: LibraryItem['verdict'][] = ['rendering', 'pending']

/**
 * Returns a function that opens the dialog for recreating a video. `onLeave` closes the view from
 * which the operator came.
 */
export function useOpenRecreate(onLeave?: () => void) {
  const stillWaits = useStillWaits()
  return async (item: LibraryItem) => {
    const original = await originalOf(item)
    if (!stillWaits.current || !original) return
    const followed = withoutEdits(item, original)
    if (!canRecreate(followed)) {
      showFailure(REUSE_COPY.recreate.unsuitable, 'library_reuse')
      return
    }
    onLeave?.()
    if (!lockHolds('make', 'library_recreate')) useRecreate.getState().open(followed)
  }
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
    const original = await originalOf(item)
    const review = original && (await reviewOf(original))
    if (!stillWaits.current || !original) return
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
      useLibraryEdit.getState().open(withoutEdits(item, original))
    }
  }
}

/**
 * Returns the item that text was added to, or the item itself if it has none. The price and the
 * verdict depend on the original, so if it cannot be read, a message says so and nothing opens.
 */
async function originalOf(item: LibraryItem): Promise<LibraryItem | null> {
  const { from } = item.textVersion ?? {}
  if (!from) return item
  try {
    return await api.library.asset(from)
  } catch (error) {
    // Once the original is deleted, the edited file is followed.
    if (isNotFound(error)) return item
    showFailure(error, 'library_reuse')
    return null
  }
}

/** Returns an item as it was before the editor, because that is what the new ad follows. */
function withoutEdits(item: LibraryItem, original: LibraryItem): LibraryItem {
  const edited = original.versions.find(({ version }) => version === item.textVersion?.fromVersion)
  const { media, source, url, posterUrl, aspect, width, height, durationMs } =
    edited && !edited.current ? libraryItemAtVersion(original, edited) : original
  return { ...item, media, source, url, posterUrl, aspect, width, height, durationMs }
}

/**
 * The chat in which the item is being made or waits for its verdict, or null. `takesWords` is false
 * until the run has finished all its results.
 */
async function reviewOf({ verdict, ticketId: remoteId, variantId }: LibraryItem) {
  if (!IN_REVIEW.includes(verdict) || remoteId === null) return null
  // The board does not show the chats of colleagues.
  const ticket =
    ticketOf(usePlivan.getState().tickets, remoteId) ??
    (await api.tickets.get(remoteId).catch(() => null))?.ticket
  const isOpen =
    ticket?.archivedAt === null &&
    EXECUTION_IN_FLIGHT.includes(ticket.execution.status) &&
    ticket.variants.some(({ id, status }) => id === variantId && IN_REVIEW.includes(status))
  if (!isOpen) return null
  const takesWords = gatePending(ticket).some(({ id }) => id === variantId)
  return { ticketId: ticket.id, variantId, takesWords }
}

import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { Link, useLocation } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { PressGuard } from '../../kit/layers/press-guard.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { MediaButton } from '../../kit/media/media-button.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { useResultNote } from '../../tasks/entry/result-note.ts'
import { taskDeclineState } from '../../work/start/chat-arrival.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import type { ReviewHandle } from '../items/review-handle.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { approveItem, useIsApproving } from './approve-item.ts'

const COPY = LIBRARY_COPY.card

interface ReviewActionsProps {
  item: LibraryItem
  review: ReviewHandle
  /** The index of the item's tile in the grid. When it changes, the buttons briefly ignore presses. */
  place: number
  onChanged: (item: LibraryItem) => void
}

/** The review buttons of an item that is waiting for a verdict. */
export function ReviewActions({ item, review, place, onChanged }: ReviewActionsProps) {
  const approving = useIsApproving(item.id)
  const { to, state } = useReviewTarget(item, review)
  const { variantId: id, ticketId } = review
  const { note } = useResultNote(id)
  return (
    <PressGuard meaning={String(place)}>
      <MediaButton
        look="white"
        className="min-w-0 flex-1"
        aria-label={COPY.approveOf(item.name)}
        disabled={approving}
        onClick={() => void approveItem(item, review, note, onChanged)}
      >
        {approving ? <Spinner tone="current" /> : <Icon name="check" />}
        {COPY.approve}
      </MediaButton>
      <MediaButton
        asChild
        size="icon-sm"
        aria-label={LIBRARY_COPY.waiting.actionLabel(COPY.change, item.name)}
        title={COPY.change}
      >
        <Link to={to} state={{ ...state, ...taskDeclineState({ id, ticketId }) }}>
          <Icon name="edit" />
        </Link>
      </MediaButton>
    </PressGuard>
  )
}

/**
 * Videos are reviewed in a window over the page. Pictures are reviewed in the ticket that made
 * them, since its parent chat may not show them yet, or where the operator has begun to ask for a
 * change.
 */
export function useReviewTarget({ media, variantId }: LibraryItem, review: ReviewHandle | null) {
  const { search } = useLocation()
  const { chatId } = useResultNote(variantId)
  const state = taskSourceState('library')
  if (media === 'video') return { to: ROUTES.libraryReviewOf(variantId) + search, state }
  return { to: ROUTES.task(chatId ?? review?.ticketId ?? ''), state }
}

import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { Link, useLocation } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { PressGuard } from '../../kit/layers/press-guard.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { MediaButton } from '../../kit/media/media-button.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { parentOf } from '../../work/reading/parent-of.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import type { ReviewHandle } from '../items/review-handle.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { approveItem, useIsApproving } from './approve-item.ts'

const COPY = LIBRARY_COPY.card

interface ReviewActionsProps {
  item: LibraryItem
  review: ReviewHandle
  /** The place of its tile, which others may take. */
  place: number
  onChanged: (item: LibraryItem) => void
}

/** The verdict on an item that waits for one. */
export function ReviewActions({ item, review, place, onChanged }: ReviewActionsProps) {
  const approving = useIsApproving(item.id)
  const target = useReviewTarget(item, review)
  return (
    <PressGuard meaning={String(place)}>
      <MediaButton
        look="white"
        className="min-w-0 flex-1"
        aria-label={COPY.approveOf(item.name)}
        disabled={approving}
        onClick={() => void approveItem(item, review, onChanged)}
      >
        {approving ? <Spinner tone="current" /> : <Icon name="check" />}
        {COPY.approve}
      </MediaButton>
      <MediaButton asChild size="icon-sm" aria-label={COPY.change} title={COPY.change}>
        <Link {...target}>
          <Icon name="edit" />
        </Link>
      </MediaButton>
    </PressGuard>
  )
}

/** Videos are reviewed in their window over the page, pictures in their chat. */
export function useReviewTarget({ media, variantId }: LibraryItem, review: ReviewHandle | null) {
  const { search } = useLocation()
  const state = taskSourceState('library')
  if (media === 'video') return { to: ROUTES.libraryReviewOf(variantId) + search, state }
  const { tickets } = usePlivan.getState()
  const ticket = review && tickets[review.ticketId]
  const chat = (ticket && parentOf(ticket, tickets)) ?? ticket
  return { to: ROUTES.task(chat?.id ?? ''), state }
}

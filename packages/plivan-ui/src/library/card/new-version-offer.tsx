import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { useNavigate } from 'react-router'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { track } from '../../core/analytics/track.ts'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { MediaButton } from '../../kit/media/media-button.tsx'
import { parentOf } from '../../work/reading/parent-of.ts'
import { taskEditState } from '../../work/start/chat-arrival.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { LIBRARY_COPY as COPY } from '../library-copy.ts'
import { useOpenLibraryEdit } from '../reuse/open-reuse.ts'

interface NewVersionOfferProps {
  item: LibraryItem
  ticket: TicketSummary
}

/**
 * Lets the operator ask for a new version of an item. The request goes to the chat that made the
 * item, if that chat is done.
 */
export function NewVersionOffer({ item, ticket }: NewVersionOfferProps) {
  const navigate = useNavigate()
  const openEdit = useOpenLibraryEdit()

  function ask() {
    const { id: assetId, name, media, variantId, runId, version, posterUrl, url } = item
    const chat = parentOf(ticket, usePlivan.getState().tickets) ?? ticket
    track('library_version_two_clicked', { media, asset_id: assetId, ticket_id: chat.id })
    if (lockHolds('make', 'library_version_two')) return
    // In a chat that waits for verdicts, a message would apply to everything that is waiting.
    if (chat.execution.status !== 'done' || chat.archivedAt !== null) return void openEdit(item)
    const pictureUrl = posterUrl ?? (media === 'image' ? url : null)
    const edit = { variantId, runId, version, assetId, name, media, pictureUrl }
    void navigate(ROUTES.task(chat.id), {
      state: { ...taskSourceState('library'), ...taskEditState(edit) },
    })
  }

  return (
    <MediaButton
      look="white"
      className="min-w-0 flex-1"
      aria-label={COPY.waiting.actionLabel(COPY.card.newVersion, item.name)}
      onClick={ask}
    >
      <Icon name="edit" />
      <span className="truncate">{COPY.card.newVersion}</span>
    </MediaButton>
  )
}

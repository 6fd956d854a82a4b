import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { api } from '../../../core/api/api.ts'
import { errorMessage, isNetworkError, isPlivanApiError } from '../../../core/errors/api-error.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { showFailure } from '../../../work/answers/show-result.ts'
import { reloadIfOpen } from '../../../work/archive/archive-actions.ts'
import { ARCHIVE_COPY } from '../../../work/archive/archive-copy.ts'
import { putArchived } from '../../../work/archive/archived-chats.ts'
import { EDIT_COPY } from './edit-copy.ts'

type Edited = Pick<Ticket, 'title' | 'priority'> & {
  /** As typed, separated by commas. */
  labels: string
}

/**
 * Saves an edit of the chat that was read as `base`. Returns an error message if the edit can be
 * retried, otherwise null. If another member's change came first, drops the edit and shows a
 * notice.
 */
export async function saveEdit(base: Ticket, edited: Edited) {
  const { id, revision } = base
  const change = {
    title: edited.title.trim(),
    priority: edited.priority,
    labels: parseLabels(edited.labels),
  }
  try {
    const card = await api.tickets.update(id, {
      revision,
      ...change,
      base: { title: base.title, priority: base.priority, labels: base.labels },
    })
    usePlivan.getState().upsertTicket(card)
    if (card.archivedAt !== null) putArchived(card)
    toast.success(EDIT_COPY.updated(card.number))
  } catch (error) {
    const isOvertaken = isPlivanApiError(error) && error.code === 'REVISION_CONFLICT'
    // The conflict may come from this edit itself, if only its answer was lost.
    const isSaved = (isOvertaken || isNetworkError(error)) && (await holds(id, change))
    if (isSaved) toast.success(EDIT_COPY.updated(base.number))
    else if (!isOvertaken) return errorMessage(error)
    else showFailure(error, 'ticket_edit_revision_conflict', () => ARCHIVE_COPY.changedElsewhere)
  }
  reloadIfOpen(id)
  return null
}

type Change = Pick<Ticket, 'title' | 'priority' | 'labels'>

/** Whether the chat on the server already matches the edit. */
async function holds(id: string, { title, priority, labels }: Change) {
  const chat = await usePlivan
    .getState()
    .loadTicket(id)
    .catch(() => null)
  return (
    chat?.ticket.title === title &&
    chat.ticket.priority === priority &&
    chat.ticket.labels.join() === labels.join()
  )
}

const parseLabels = (line: string) =>
  [...new Set(line.split(',').map((label) => label.trim()))].filter(Boolean)

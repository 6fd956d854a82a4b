import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { TicketRequest } from '@plivan/contract/records/request.ts'
import type { Ticket, TicketSummary } from '@plivan/contract/records/ticket.ts'
import { NOTHING } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { isPlivanApiError } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure, showResult } from '../answers/show-result.ts'
import { PLANNING } from '../constants.ts'
import { ARCHIVE_COPY as COPY } from './archive-copy.ts'
import { allCardsNow, loadArchivedChats, putArchived } from './archived-chats.ts'

type Shelved = Pick<TicketSummary, 'id' | 'number' | 'revision'>

/** Why archiving the chat needs a confirmation, or null if it does not. */
export function archiveStops(
  { execution }: Pick<Ticket, 'execution'>,
  request: TicketRequest | null,
) {
  if (execution.status === 'waiting_review') return 'review'
  const isPlanning = request !== null && PLANNING.includes(request.analysisState)
  return isPlanning || EXECUTION_IN_FLIGHT.includes(execution.status) ? 'working' : null
}

/** Updates the card of an archived or restored chat in all stores that hold the chat. */
function applyShelved(card: TicketSummary) {
  const { archivedAt, revision, updatedAt } = card
  const { unread, upsertTicket, updateSnapshot } = usePlivan.getState()
  // Moves the jobs too, so that the open chat still has them until both lists are reloaded.
  for (const job of Object.values(allCardsNow())) {
    if (job.parentId !== card.id) continue
    const shelved = { ...job, archivedAt, unreadCount: unread[job.id] ?? job.unreadCount }
    upsertTicket(shelved)
    putArchived(shelved)
  }
  upsertTicket(card)
  updateSnapshot(card.id, (snapshot) => ({
    ...snapshot,
    ticket: { ...snapshot.ticket, archivedAt, revision, updatedAt },
  }))
  putArchived(card)
}

/** Archives a chat and reports it in a toast. `page` is the name of the page with the archive. */
export async function archiveChat(
  { id, revision }: Shelved,
  page: string,
  source = 'chat_list_archive',
) {
  try {
    const card = await api.tickets.archive(id, revision)
    applyShelved(card)
    reloadIfOpen(id)
    const undo = async () => {
      // Running work may have changed the chat since then.
      const now = await usePlivan
        .getState()
        .loadTicket(id)
        .catch(() => null)
      await restoreChat(now?.ticket ?? card)
      return NOTHING
    }
    showResult({ ok: true, message: COPY.archived(card.number, page), undo }, source)
    return true
  } catch (error) {
    showRefusal(id, error, source)
    return false
  }
}

export async function restoreChat({ id, revision }: Shelved, source = 'chat_list_restore') {
  try {
    const card = await api.tickets.restore(id, revision)
    applyShelved(card)
    toast.success(COPY.restored(card.number))
    return true
  } catch (error) {
    showRefusal(id, error, source)
    return false
  }
}

function showRefusal(id: string, error: unknown, source: string) {
  const isConflict = isPlivanApiError(error) && error.code === 'REVISION_CONFLICT'
  if (!isConflict) return showFailure(error, source)
  // The next attempt needs the chat's current revision.
  usePlivan
    .getState()
    .loadTicket(id)
    .catch(() => {})
  void loadArchivedChats()
  showFailure(error, `${source}_revision_conflict`, () => COPY.changedElsewhere)
}

export function reloadIfOpen(id: string) {
  const { snapshots, loadTicket } = usePlivan.getState()
  // If this fails, the open chat only misses the latest change.
  if (id in snapshots) loadTicket(id).catch(() => {})
}

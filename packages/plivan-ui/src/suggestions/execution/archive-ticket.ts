import { type ActionResult, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/**
 * Archives a ticket that was filed here. `filedAs` is the revision it was filed with, used when the
 * ticket cannot be read.
 */
export async function archiveTicket(id: string, filedAs?: number): Promise<ActionResult> {
  // The board lacks the tickets of colleagues and may hold an older revision of the others.
  const read = await api.tickets.get(id).catch(() => null)
  const { tickets, upsertTicket } = usePlivan.getState()
  const ticket = read?.ticket ?? tickets[id]
  if (ticket?.archivedAt) return { ok: true }
  const revision = ticket?.revision ?? filedAs
  if (revision === undefined) return NOTHING
  const archived = await resultOf(api.tickets.archive(id, revision))
  if (archived.ok) upsertTicket(archived.value)
  return archived
}

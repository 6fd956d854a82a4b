import { type ActionResult, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/** Puts a ticket away that was filed here. `filedAs` is its revision then, should no board hold it. */
export async function archiveTicket(id: string, filedAs?: number): Promise<ActionResult> {
  const { tickets, upsertTicket } = usePlivan.getState()
  const revision = tickets[id]?.revision ?? filedAs
  if (revision === undefined) return NOTHING
  const archived = await resultOf(api.tickets.archive(id, revision))
  if (archived.ok) upsertTicket(archived.value)
  return archived
}

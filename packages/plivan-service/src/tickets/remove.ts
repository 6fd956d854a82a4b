import { detachFromTicket } from '../library/follow-results.ts'
import type { Change, Store } from '../store/store.ts'
import { stepId } from './schedule.ts'
import type { TicketFile } from './ticket-file.ts'

/** Deletes a chat, its jobs and their scheduled work. */
export function removeChat(store: Store, change: Change, file: TicketFile) {
  for (const ticket of [...jobsMadeBy(store, file), file]) {
    const { id, organizationId, title } = ticket
    detachFromTicket(store, change, ticket)
    change.remove('tickets', id)
    change.remove('steps', stepId(ticket))
    change.emit(organizationId, { type: 'ticket.deleted', ticketId: id, message: title })
  }
}

/** All jobs of the chat, including those of earlier rounds. */
export const jobsMadeBy = (store: Store, { remoteId }: TicketFile) =>
  store.all('tickets').filter((job) => job.parentRemoteId === remoteId)

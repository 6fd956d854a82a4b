import type { Change, Store } from '../store/store.ts'
import { stepId } from './schedule.ts'
import type { TicketFile } from './ticket-file.ts'

/** Deletes a chat or a job, with whatever it was about to do. */
export function removeTicket(change: Change, file: TicketFile) {
  const { id, organizationId, title } = file
  change.remove('tickets', id)
  change.remove('steps', stepId(file))
  change.emit(organizationId, { type: 'ticket.deleted', ticketId: id, message: title })
}

export function removeJobs(store: Store, change: Change, { remoteId }: TicketFile) {
  const jobs = store.all('tickets').filter((job) => job.parentRemoteId === remoteId)
  for (const job of jobs) removeTicket(change, job)
}

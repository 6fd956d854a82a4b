import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'

/** The chat that a job belongs to. Null if the ticket is no job or its chat is not on the board. */
export function parentOf(ticket: Ticket, tickets: AccountData['tickets']) {
  const { parentId, parentRemoteId } = ticket
  if (parentRemoteId === null) return null
  const named = parentId === null ? undefined : tickets[parentId]
  return named ?? Object.values(tickets).find(({ remoteId }) => remoteId === parentRemoteId) ?? null
}

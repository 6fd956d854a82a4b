import { isQuietEvent } from '@plivan/contract/quiet-events.ts'
import type { Call } from '../module.ts'
import type { Store } from '../store/store.ts'

/** When a member last read a chat. */
export interface TicketRead {
  /** Combines the ids of the account and the ticket. */
  id: string
  readAt: string
}

export const ticketReadId = (accountId: string, ticketId: string) => `${accountId}/${ticketId}`

/** Counts the events that a member has not read, by ticket. */
export function unreadOf(
  store: Store,
  { account, organization }: Pick<Call, 'account' | 'organization'>,
) {
  const counts = new Map<string, number>()
  for (const { organizationId, at, name, data } of store.events()) {
    const { ticketId, type } = data
    if (organizationId !== organization.id || name !== 'message') continue
    if (typeof ticketId !== 'string' || typeof type !== 'string' || isQuietEvent(type)) continue
    const read = store.get('ticketReads', ticketReadId(account.id, ticketId))
    if (read && read.readAt >= at) continue
    counts.set(ticketId, (counts.get(ticketId) ?? 0) + 1)
  }
  return counts
}

import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

type Tickets = AccountData['tickets']

/** The chats and jobs of the board by `remoteId`, which Library items use to refer to them. */
function libraryTicketsByRemote(tickets: Tickets) {
  const found = new Map<string, TicketSummary>()
  for (const ticket of Object.values(tickets)) {
    const { remoteId } = ticket
    if (remoteId === null) continue
    const held = found.get(remoteId)
    if (!held || outranks(ticket, held)) found.set(remoteId, ticket)
  }
  return found
}

/** A live ticket takes precedence over an archived one; otherwise the one that changed last wins. */
const outranks = (a: TicketSummary, b: TicketSummary) =>
  (a.archivedAt === null) === (b.archivedAt === null)
    ? a.updatedAt > b.updatedAt
    : a.archivedAt === null

let held: { tickets: Tickets; byRemote: ReturnType<typeof libraryTicketsByRemote> } | undefined

/** The map is cached for each state of the board, so that all tiles share it. */
export function ticketOf(tickets: Tickets, remoteId: string | null) {
  if (remoteId === null) return null
  if (held?.tickets !== tickets) held = { tickets, byRemote: libraryTicketsByRemote(tickets) }
  return held.byRemote.get(remoteId) ?? null
}

/** The chat or job that made an item. The component only re-renders when that ticket changes. */
export const useTicketOf = (remoteId: string | null) =>
  usePlivan(({ tickets }) => ticketOf(tickets, remoteId))

import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { draftOf } from './draft.ts'
import type { PlivanData } from './plivan-state.ts'
import { isNewer } from './ticket-age.ts'

type Held = Pick<PlivanData, 'tickets' | 'unread'>

/**
 * Merges the answer to a board read into the store. Keeps changes made during the read: a new chat
 * stays, and a deleted one does not come back. Unchanged cards stay the same objects.
 */
export function mergeBoard(now: Held, asked: Held, answer: readonly TicketSummary[]): Held {
  const tickets = draftOf(now.tickets)
  const unread = draftOf(now.unread)
  const answered = new Set<string>()
  for (const card of answer) {
    const { id } = card
    answered.add(id)
    const held = now.tickets[id]
    const before = asked.tickets[id]
    if (!held && before) continue
    if (!held || !outdates(held, before, card)) tickets.set(id, card)
    if (now.unread[id] === asked.unread[id]) unread.set(id, card.unreadCount)
  }
  for (const id in now.tickets) {
    if (answered.has(id) || !asked.tickets[id]) continue
    tickets.remove(id)
    unread.remove(id)
  }
  return { tickets: tickets.done(), unread: unread.done() }
}

/**
 * Whether the held card is newer than the one in the answer. If both are equally old, a card that
 * changed during the read counts as newer.
 */
const outdates = (held: TicketSummary, before: TicketSummary | undefined, card: TicketSummary) =>
  held === before ? isNewer(held, card) : !isNewer(card, held)

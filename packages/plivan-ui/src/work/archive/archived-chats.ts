import { isJobTicket, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { monthDay, startOfDay } from '../../lib/dates.ts'
import { memoizeEach } from '../../lib/memoize-each.ts'
import { DAY } from '../../lib/times.ts'
import { followArchive } from './follow-archive.ts'

interface ArchivedState extends ReadState {
  /** The member whose chats these are. Undefined for the operator. */
  member: string | undefined
  /** The archived chats and their jobs. */
  rows: readonly TicketSummary[]
  /** The most recently archived first. */
  chats: readonly TicketSummary[]
}

/** The archived chats, which are not on the board. */
export const useArchivedStore = create<ArchivedState>(() => ({
  ...UNREAD,
  member: undefined,
  rows: [],
  chats: [],
}))

const archived = createStoreRead(useArchivedStore, async () => {
  const { member } = useArchivedStore.getState()
  const { tickets } = await api.tickets.list({ archived: true, member })
  return listsOf(tickets.filter(({ archivedAt }) => archivedAt !== null))
})

/** All cards: those on the board, and archived ones that the board does not have. */
export const allCards = memoizeEach(
  (tickets: AccountData['tickets'], rows: readonly TicketSummary[]): AccountData['tickets'] => ({
    ...Object.fromEntries(rows.map((card) => [card.id, card])),
    ...tickets,
  }),
)

export const allCardsNow = () =>
  allCards(usePlivan.getState().tickets, useArchivedStore.getState().rows)

/** Selects from all cards, including archived ones. */
export function useAllCards<Selected>(select: (cards: AccountData['tickets']) => Selected) {
  const rows = useArchivedStore((archive) => archive.rows)
  return usePlivan(({ tickets }) => select(allCards(tickets, rows)))
}

/** Reloads the list. The old list stays until the new one arrives, and also if reloading fails. */
export const loadArchivedChats = archived.refresh

/** Loads the archived chats of a member, or the operator's own if no member is given. */
export async function loadArchivedOf(member: string | undefined, { force = false } = {}) {
  if (member !== useArchivedStore.getState().member) {
    archived.reset()
    useArchivedStore.setState({ member })
  }
  await archived.load({ force })
}

/** Adds a chat that the server has archived, or removes one that it has restored. */
export const putArchived = (card: TicketSummary) =>
  archived.change(({ rows }) => {
    const others = rows.filter(({ id }) => id !== card.id)
    return listsOf(card.archivedAt === null ? others : [...others, card])
  })

/** Removes a deleted chat. */
export const dropArchived = (ticketId: string) =>
  archived.change(({ rows }) => listsOf(rows.filter(({ id }) => id !== ticketId)))

followArchive({
  isRead: () => useArchivedStore.getState().status !== 'idle',
  reload: () => archived.load({ force: true }),
  drop: dropArchived,
})

const listsOf = (rows: readonly TicketSummary[]) => ({
  rows,
  chats: rows.filter((ticket) => !isJobTicket(ticket)).sort(lastArchived),
})

export const lastArchived = (a: TicketSummary, b: TicketSummary) =>
  (b.archivedAt ?? '').localeCompare(a.archivedAt ?? '')

/** "today", "yesterday", "on Nov 30"; empty for an invalid time. */
export function archivedDay(archivedAt: string, now: number) {
  const day = startOfDay(new Date(archivedAt))
  if (Number.isNaN(day.getTime())) return ''
  const days = Math.round((startOfDay(new Date(now)).getTime() - day.getTime()) / DAY)
  if (days <= 0) return 'today'
  return days === 1 ? 'yesterday' : `on ${monthDay(day)}`
}

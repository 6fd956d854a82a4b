import { isJobTicket, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { monthDay, startOfDay } from '../../lib/dates.ts'
import { DAY } from '../../lib/times.ts'

interface ArchivedState extends ReadState {
  /** The last archived first. */
  chats: readonly TicketSummary[]
}

/** The operator's archived chats, which the board does not hold. */
export const useArchivedStore = create<ArchivedState>(() => ({ ...UNREAD, chats: [] }))

const archived = createStoreRead(useArchivedStore, async () => {
  const { tickets } = await api.tickets.list({ archived: true })
  return { chats: archivedChats(tickets) }
})

/** Reads them anew. What is held stays until the answer is there, and when there is none. */
export const loadArchivedChats = archived.refresh

const archivedChats = (tickets: readonly TicketSummary[]) =>
  tickets.filter((ticket) => ticket.archivedAt !== null && !isJobTicket(ticket)).sort(lastArchived)

export const lastArchived = (a: TicketSummary, b: TicketSummary) =>
  (b.archivedAt ?? '').localeCompare(a.archivedAt ?? '')

/** "today", "yesterday", "on Nov 30"; empty for a time that nobody can read. */
export function archivedDay(archivedAt: string, now: number) {
  const day = startOfDay(new Date(archivedAt))
  if (Number.isNaN(day.getTime())) return ''
  const days = Math.round((startOfDay(new Date(now)).getTime() - day.getTime()) / DAY)
  if (days <= 0) return 'today'
  return days === 1 ? 'yesterday' : `on ${monthDay(day)}`
}

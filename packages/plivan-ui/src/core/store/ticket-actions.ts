import { api } from '../api/api.ts'
import { onTicketConflict } from '../api/ticket-calls.ts'
import { isNotFound } from '../errors/api-error.ts'
import { onSignOut } from '../sign-out.ts'
import { draftOf } from './draft.ts'
import type { ById, PlivanStore, TicketActions } from './plivan-state.ts'
import type { Refreshes } from './refreshes.ts'
import { summaryOfSnapshot } from './summary-of-snapshot.ts'
import { isNewer } from './ticket-age.ts'

export function createTicketActions(
  { getState, setState }: PlivanStore,
  refreshes: Refreshes,
): TicketActions {
  /**
   * The first read of each ticket, by id. Failed reads stay in the map, because `refreshes` retries
   * them.
   */
  const firstReads = new Map<string, Promise<unknown>>()
  let reads = 0
  /** The number of the latest answered read, by ticket id. */
  const answered = new Map<string, number>()
  onSignOut(() => {
    firstReads.clear()
    answered.clear()
  })
  // The refusal asks the operator to look again, so the chat must show what has changed.
  onTicketConflict((id) => {
    if (id in getState().snapshots) {
      getState()
        .loadTicket(id)
        .catch(() => {})
    }
  })

  return {
    async loadTicket(id) {
      const asked = getState()
      const own = ++reads
      const refresh = refreshes.ticket(id)
      try {
        const answer = await api.tickets.get(id)
        // The ticket was deleted during the read.
        if (refreshes.held(id) !== refresh) return null
        refresh.landed()
        const { snapshots, unread, setSnapshot } = getState()
        // A read that began later has already answered.
        if (own < (answered.get(id) ?? 0)) return snapshots[id] ?? null
        answered.set(id, own)
        // Since the request, the page has counted newer messages or marked them as read.
        const isCounted = unread[id] !== asked.unread[id]
        const snapshot = isCounted ? { ...answer, unread: { count: unread[id] ?? 0 } } : answer
        setSnapshot(snapshot)
        // The answer may be older than the stream, which reports only later changes.
        if (asked.stream !== 'open' && getState().stream === 'open') refresh.ask()
        return snapshot
      } catch (error) {
        if (isNotFound(error)) {
          getState().removeTicket(id)
          return null
        }
        refreshes.held(id)?.missed(error)
        throw error
      }
    },

    async readTicketOnce(id) {
      const { snapshots, loadTicket } = getState()
      if (id in snapshots) return
      const read = firstReads.get(id) ?? loadTicket(id).catch(() => null)
      firstReads.set(id, read)
      await read
    },

    setSnapshot(snapshot) {
      const { ticket } = snapshot
      const { id } = ticket
      setState(({ tickets, snapshots, unread }) => {
        const counted = { unread: withValue(unread, id, snapshot.unread.count) }
        const held = snapshots[id]
        if (held && isNewer(held.ticket, ticket)) return counted
        const card = tickets[id]
        return {
          ...counted,
          snapshots: withValue(snapshots, id, snapshot),
          ...(card &&
            isNewer(ticket, card) && {
              tickets: withValue(tickets, id, summaryOfSnapshot(snapshot, card)),
            }),
        }
      })
    },

    updateSnapshot(id, change) {
      const { snapshots } = getState()
      const held = snapshots[id]
      if (held) setState({ snapshots: withValue(snapshots, id, change(held)) })
    },

    upsertTicket(card) {
      const { boardFilter, tickets, unread } = getState()
      const creator = card.createdByUserId
      if (boardFilter.member && creator && creator !== boardFilter.member) return
      // An event may have delivered a newer card before this answer.
      const held = tickets[card.id]
      if (held && isNewer(held, card)) return
      setState({
        tickets: withValue(tickets, card.id, card),
        unread: withValue(unread, card.id, card.unreadCount),
      })
    },

    removeTicket(id) {
      refreshes.forget(id)
      firstReads.delete(id)
      setState(({ tickets, snapshots, unread }) => ({
        tickets: without(tickets, id),
        snapshots: without(snapshots, id),
        unread: without(unread, id),
      }))
    },

    async markRead(id) {
      setState(({ unread }) => ({ unread: withValue(unread, id, 0) }))
      // After a failure, the next read of the board shows the server's count again.
      await api.markRead(id).catch(() => {})
    },

    setWalk: (ticketId, walk) =>
      setState(({ walks }) => ({
        walks: walk.questionId ? withValue(walks, ticketId, walk) : without(walks, ticketId),
      })),
  }
}

function withValue<Value>(record: ById<Value>, id: string, value: Value) {
  const draft = draftOf(record)
  draft.set(id, value)
  return draft.done()
}

function without<Value>(record: ById<Value>, id: string) {
  const draft = draftOf(record)
  draft.remove(id)
  return draft.done()
}

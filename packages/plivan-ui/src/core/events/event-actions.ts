import type { PlivanEvent } from '@plivan/contract/events.ts'
import { api } from '../api/api.ts'
import { onSignOut } from '../sign-out.ts'
import { isFiltered } from '../store/board-actions.ts'
import { mergeBoard } from '../store/merge-board.ts'
import type { EventActions, PlivanStore } from '../store/plivan-state.ts'
import { applyTo } from './apply-events.ts'
import { createRefreshQueue, type Refresh } from './refresh-queue.ts'

/** A reconnected stream may repeat up to this many events. */
const REMEMBERED_IDS = 20_000

export function createEventActions({ getState, setState }: PlivanStore): EventActions {
  const applied = new Set<number>()
  const queue = createRefreshQueue(refresh)
  onSignOut(() => {
    queue.clear()
    applied.clear()
  })

  /** Gives what could not be read. No later event may come to ask for it. */
  async function refresh(wanted: Refresh): Promise<Refresh> {
    const { loadBoard, loadTicket, snapshots } = getState()
    const tickets = wanted.tickets.filter((id) => id in snapshots)
    const reading = Promise.allSettled(tickets.map((id) => loadTicket(id)))
    if (wanted.board) await loadBoard()
    const read = await reading
    return {
      board: wanted.board && getState().boardError !== null,
      tickets: tickets.filter((_, at) => read[at]?.status === 'rejected'),
    }
  }

  function isNew({ id }: PlivanEvent) {
    if (applied.has(id)) return false
    applied.add(id)
    const [oldest] = applied
    if (applied.size > REMEMBERED_IDS && oldest !== undefined) applied.delete(oldest)
    return true
  }

  return {
    applyEvents(events) {
      const end = events.findIndex(({ type }) => type === 'session.ended')
      const fresh = (end < 0 ? events : events.slice(0, end + 1)).filter(isNew)
      if (fresh.length === 0) return
      const { changes, reloads } = applyTo(getState(), fresh)
      setState(changes)
      if (end >= 0) return getState().endSession('stream_session_ended')
      const { boardLoaded, snapshots } = getState()
      queue.add({
        board: boardLoaded && [...reloads.values()].some(({ board }) => board),
        tickets: [...reloads.keys()].filter((id) => id in snapshots),
      })
    },

    async resync() {
      const asked = getState()
      const { tickets, cursor } = await api.events.snapshot(asked.tickets)
      // The server has restarted its count, so old ids now belong to new events.
      if (cursor < asked.cursor) applied.clear()
      // The answer holds the whole board, so a filtered board reads its own cards again.
      const filtered = isFiltered(getState().boardFilter)
      setState((now) => ({
        ...(!filtered && {
          ...mergeBoard(now, asked, tickets),
          boardLoaded: true,
          boardError: null,
        }),
        cursor,
        resyncs: now.resyncs + 1,
      }))
      queue.add({ board: filtered, tickets: Object.keys(getState().snapshots) })
    },

    setStream(stream) {
      if (getState().stream !== stream) setState({ stream })
    },
  }
}

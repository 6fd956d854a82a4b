import type { PlivanEvent } from '@plivan/contract/events.ts'
import { api } from '../api/api.ts'
import { onSignOut, onUserLeft } from '../sign-out.ts'
import { isBoardFiltered } from '../store/board-actions.ts'
import { mergeBoard } from '../store/merge-board.ts'
import type { EventActions, PlivanStore } from '../store/plivan-state.ts'
import type { Refreshes } from '../store/refreshes.ts'
import { eventChanges } from './apply-events.ts'

/** A reconnected stream may repeat up to this many events. */
const REMEMBERED_IDS = 20_000

export function createEventActions(
  { getState, setState }: PlivanStore,
  refreshes: Refreshes,
): EventActions {
  const applied = new Set<number>()
  onSignOut(() => applied.clear())
  // Another account's events may be numbered separately, from a lower id.
  onUserLeft(() => setState({ cursor: 0 }))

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
      const before = getState()
      const { changes, reloads } = eventChanges(before, fresh)
      setState(changes)
      if (end >= 0) return getState().endSession('stream_session_ended')
      for (const { type, ticketId } of fresh) {
        if (type !== 'ticket.deleted' || !ticketId) continue
        refreshes.forget(ticketId)
        // A running board read may still return the deleted ticket.
        if (!(ticketId in before.tickets)) refreshes.board.ask()
      }
      for (const [id, { board }] of reloads) {
        if (board && before.boardLoaded) refreshes.board.ask()
        refreshes.changed(id)
      }
    },

    async resync() {
      const asked = getState()
      const { tickets, cursor } = await api.events.snapshot(asked.tickets)
      // The server has restarted its event ids, so old ids now belong to new events.
      if (cursor < asked.cursor) applied.clear()
      // The answer contains the cards of the unfiltered board, so a filtered one is read again.
      const filtered = isBoardFiltered(getState().boardFilter)
      setState((now) => ({
        ...(!filtered && {
          ...mergeBoard(now, asked, tickets),
          boardLoaded: true,
          boardError: null,
        }),
        cursor,
        resyncs: now.resyncs + 1,
      }))
      // Events that arrived during the read may be newer than its answer.
      if (filtered || asked.recentEvents !== getState().recentEvents) refreshes.board.ask()
      refreshes.missedEvents()
    },

    setStream(stream) {
      if (getState().stream !== stream) setState({ stream })
    },
  }
}

import { createRefresh, type Refresh } from '../reads/refresh.ts'
import { onSignOut } from '../sign-out.ts'
import { onServerBack } from '../transport/server-news.ts'
import type { PlivanStore } from './plivan-state.ts'

export type Refreshes = ReturnType<typeof createRefreshes>

/** Keeps the store's board and tickets up to date with the server. */
export function createRefreshes({ getState }: Pick<PlivanStore, 'getState'>) {
  const board = createRefresh(() => getState().loadBoard())
  /** By ticket id, for tickets that were read or are being read for the first time. */
  const tickets = new Map<string, Refresh>()
  const all = () => [board, ...tickets.values()]

  onSignOut(() => {
    for (const refresh of all()) refresh.stop()
    tickets.clear()
  })
  onServerBack(() => {
    for (const refresh of all()) refresh.hurry()
  })

  /** Ignores the failure, which `loadTicket` has already passed to `missed`. */
  const readAgain = async (id: string) => {
    const { loadTicket } = getState()
    await loadTicket(id).catch(() => {})
  }

  function ticket(id: string) {
    const refresh = tickets.get(id) ?? createRefresh(() => readAgain(id))
    tickets.set(id, refresh)
    return refresh
  }

  return {
    board,
    ticket,
    /** Undefined for a deleted ticket and for one that no page has requested. */
    held: (id: string) => tickets.get(id),
    /**
     * Call this when the server reports a change of the ticket. A running read may return the older
     * state.
     */
    changed(id: string) {
      if (id in getState().snapshots || tickets.has(id)) ticket(id).ask()
    },
    /** Call this after missed events, when any ticket may have changed. */
    missedEvents() {
      for (const id in getState().snapshots) ticket(id)
      for (const refresh of tickets.values()) refresh.ask()
    },
    /** Call this when the ticket was deleted. */
    forget(id: string) {
      tickets.get(id)?.stop()
      tickets.delete(id)
    },
  }
}

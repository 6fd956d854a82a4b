import type { PlivanEvent } from '@plivan/contract/events.ts'
import { useCallback, useEffect, useState } from 'react'
import { useShallow } from 'zustand/react/shallow'
import { isAbortError } from '../errors/abort.ts'
import { errorMessage } from '../errors/api-error.ts'
import { createRefresh } from '../reads/refresh.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { fetchActivity, joinEvents, keptHistory, readHistory } from './ticket-history.ts'
import { useThrottledEvents } from './use-throttled-events.ts'

interface History {
  ticketId: string
  /** All events that were read or arrived live. The store keeps only the latest ones. */
  events: PlivanEvent[]
  /** The live events that `events` already contains. */
  live: readonly PlivanEvent[]
  loading: boolean
  error: string | null
}

function startOf(ticketId: string): History {
  const events = keptHistory(ticketId)
  return { ticketId, events: events ?? [], live: [], loading: events === null, error: null }
}

/** Returns one ticket's stored history, joined with its live events. */
export function useTicketActivity(ticketId: string) {
  const resyncs = usePlivan((state) => state.resyncs)
  const live = usePlivan(
    useShallow((state) => state.recentEvents.filter((event) => event.ticketId === ticketId)),
  )
  const [history, setHistory] = useState(() => startOf(ticketId))
  const { events } = history
  // Changes the state during the render, so that the old history never shows under the new ticket.
  if (history.ticketId !== ticketId) setHistory(startOf(ticketId))
  else if (history.live !== live) {
    setHistory({ ...history, live, events: joinEvents(events, live) })
  }

  const read = useCallback(async () => {
    const settle = (stored: readonly PlivanEvent[], error: string | null) =>
      setHistory((now) =>
        now.ticketId === ticketId
          ? {
              ...now,
              loading: false,
              // Once a history has loaded, a failed read in the background shows no error.
              error: now.loading || now.error !== null ? error : null,
              events: joinEvents(now.events, stored),
            }
          : now,
      )
    try {
      settle(await readHistory(ticketId), null)
      return null
    } catch (error) {
      const failure = isAbortError(error) ? null : error
      settle([], failure === null ? null : errorMessage(failure))
      return failure
    }
  }, [ticketId])

  useEffect(() => {
    let isShown = true
    const again = createRefresh(readAgain)
    async function readAgain() {
      const failure = await read()
      if (!isShown) return
      if (failure === null) again.landed()
      else again.missed(failure)
    }
    if (!keptHistory(ticketId)) void readAgain()
    return () => {
      isShown = false
      again.stop()
    }
    // `resyncs` is a dependency because missed events are only in the stored history.
  }, [ticketId, read, resyncs])

  return {
    events,
    /** The same events for a feed. Quiet events change this list only every few seconds. */
    feedEvents: useThrottledEvents(ticketId, events),
    loading: history.loading,
    error: history.error,
    reload: () => {
      setHistory((now) => ({ ...now, loading: true }))
      return read()
    },
    loadMore: async () => {
      const more = await fetchActivity(ticketId, events.at(-1)?.id)
      setHistory((now) =>
        now.ticketId === ticketId ? { ...now, events: joinEvents(now.events, more) } : now,
      )
    },
  }
}

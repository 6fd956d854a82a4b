import type { PlivanEvent } from '@plivan/contract/events.ts'
import { useCallback, useEffect, useMemo, useState } from 'react'
import { useShallow } from 'zustand/react/shallow'
import { isAbortError } from '../errors/abort.ts'
import { errorMessage } from '../errors/api-error.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { fetchActivity, joinEvents, keptHistory, readHistory } from './ticket-history.ts'
import { useThrottledEvents } from './use-throttled-events.ts'

interface History {
  ticketId: string
  events: PlivanEvent[]
  loading: boolean
  error: string | null
}

function startOf(ticketId: string): History {
  const events = keptHistory(ticketId)
  return { ticketId, events: events ?? [], loading: events === null, error: null }
}

/** One ticket's history with what still happens. */
export function useTicketActivity(ticketId: string) {
  const [history, setHistory] = useState(() => startOf(ticketId))
  // While drawing, so that another ticket's history does not show for a single frame.
  if (history.ticketId !== ticketId) setHistory(startOf(ticketId))

  const read = useCallback(async () => {
    const settle = (changes: Partial<History>) =>
      setHistory((now) =>
        now.ticketId === ticketId ? { ...now, loading: false, error: null, ...changes } : now,
      )
    try {
      settle({ events: await readHistory(ticketId) })
    } catch (error) {
      settle(isAbortError(error) ? {} : { error: errorMessage(error) })
    }
  }, [ticketId])

  useEffect(() => {
    if (!keptHistory(ticketId)) void read()
  }, [ticketId, read])

  const live = usePlivan(
    useShallow((state) => state.recentEvents.filter((event) => event.ticketId === ticketId)),
  )
  const events = useMemo(() => joinEvents(history.events, live), [history.events, live])

  return {
    events,
    /** The same events for a feed, which quiet changes redraw only now and then. */
    feedEvents: useThrottledEvents(ticketId, events),
    loading: history.loading,
    error: history.error,
    reload: () => {
      setHistory({ ...history, loading: true })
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

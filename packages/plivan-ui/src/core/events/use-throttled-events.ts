import type { PlivanEvent } from '@plivan/contract/events.ts'
import { isQuietEvent } from '@plivan/contract/quiet-events.ts'
import { useEffect, useState } from 'react'
import { ACTIVITY_FLUSH_MS } from './event-times.ts'

interface Shown {
  ticketId: string
  events: readonly PlivanEvent[]
  /** When the list last changed; null until its first change. */
  at: number | null
}

/** Whether the new events must show immediately. Only quiet events may wait. */
export function flushesNow(
  events: readonly PlivanEvent[],
  { events: shown, at }: Pick<Shown, 'events' | 'at'>,
  now: number,
) {
  if (at === null || now - at >= ACTIVITY_FLUSH_MS || events.length < shown.length) return true
  const ids = new Set(shown.map(({ id }) => id))
  const news = events.filter(({ id }) => !ids.has(id))
  return news.length === 0 || news.some(({ type }) => !isQuietEvent(type))
}

/** Returns a ticket's events. Quiet events change the list only every few seconds. */
export function useThrottledEvents(ticketId: string, events: readonly PlivanEvent[]) {
  const [shown, setShown] = useState<Shown>({ ticketId, events, at: null })
  if (shown.ticketId !== ticketId) setShown({ ticketId, events, at: null })

  useEffect(() => {
    if (events === shown.events) return undefined
    const show = () => setShown({ ticketId, events, at: Date.now() })
    const now = Date.now()
    const waitMs = flushesNow(events, shown, now) ? 0 : (shown.at ?? now) + ACTIVITY_FLUSH_MS - now
    const timer = setTimeout(show, waitMs)
    return () => clearTimeout(timer)
  }, [ticketId, events, shown])

  return shown.events
}

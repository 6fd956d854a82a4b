import type { PlivanEventType } from '@plivan/contract/events.ts'
import { useEffect, useEffectEvent } from 'react'
import { eventsSince } from '../../core/events/events-since.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { LIBRARY_REFRESH_DEBOUNCE_MS, LIBRARY_REFRESH_PROGRESS_MS } from '../library-constants.ts'

const DELAYS: Partial<Record<PlivanEventType, number>> = {
  'execution.started': LIBRARY_REFRESH_DEBOUNCE_MS,
  'execution.waiting_review': LIBRARY_REFRESH_DEBOUNCE_MS,
  'execution.completed': LIBRARY_REFRESH_DEBOUNCE_MS,
  'execution.failed': LIBRARY_REFRESH_DEBOUNCE_MS,
  'execution.cancelled': LIBRARY_REFRESH_DEBOUNCE_MS,
  'variants.reviewed': LIBRARY_REFRESH_DEBOUNCE_MS,
  'ticket.deleted': LIBRARY_REFRESH_DEBOUNCE_MS,
  'ticket.archived': LIBRARY_REFRESH_DEBOUNCE_MS,
  'ticket.restored': LIBRARY_REFRESH_DEBOUNCE_MS,
  'execution.progress': LIBRARY_REFRESH_PROGRESS_MS,
}

/**
 * The delay in ms after which an event refreshes the Library. Null if the event does not affect it.
 */
const libraryRefreshDelay = (eventType: string): number | null =>
  Object.entries(DELAYS).find(([type]) => type === eventType)?.[1] ?? null

/**
 * Calls `refresh` shortly after the server reports a change. Several events in a row cause only one
 * call.
 */
export function useLibraryLiveRefresh(refresh: () => void, delayOf = libraryRefreshDelay) {
  const latestRefresh = useEffectEvent(() => refresh())
  const latestDelayOf = useEffectEvent((type: string) => delayOf(type))

  useEffect(() => {
    let planned = { at: Infinity, timer: undefined as ReturnType<typeof setTimeout> | undefined }

    function plan(delay: number) {
      const at = Date.now() + delay
      if (planned.at <= at) return
      clearTimeout(planned.timer)
      const run = () => {
        planned = { at: Infinity, timer: undefined }
        latestRefresh()
      }
      planned = { at, timer: setTimeout(run, delay) }
    }

    const stop = usePlivan.subscribe(({ recentEvents, resyncs }, before) => {
      const delays = eventsSince(recentEvents, before.recentEvents).flatMap(
        ({ type }) => latestDelayOf(type) ?? [],
      )
      if (resyncs !== before.resyncs) delays.push(LIBRARY_REFRESH_DEBOUNCE_MS)
      if (delays.length > 0) plan(Math.min(...delays))
    })
    return () => {
      stop()
      clearTimeout(planned.timer)
    }
  }, [])
}

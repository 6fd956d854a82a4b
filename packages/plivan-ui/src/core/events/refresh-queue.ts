import { startTimer } from '../analytics/timer.ts'
import { createBackoff } from './backoff.ts'
import { REFRESH_DEBOUNCE_MS, REFRESH_PAUSE_MAX_MS, REFRESH_PAUSE_RATIO } from './event-times.ts'

export interface Refresh {
  board: boolean
  tickets: string[]
}

/**
 * Gathers the records that events ask to read again. Only one refresh runs at a time. The pause
 * after it grows with its duration, so that a burst of events does not overload the server.
 * `refresh` gives what it could not read. That is read again later, or together with the next records.
 */
export function createRefreshQueue(refresh: (wanted: Refresh) => Promise<Refresh>) {
  const retry = createBackoff(start)
  const tickets = new Set<string>()
  let board = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let generation = 0
  let running = false
  let restsUntil = 0

  function start() {
    if (timer !== undefined || running || (!board && tickets.size === 0)) return
    timer = setTimeout(run, Math.max(REFRESH_DEBOUNCE_MS, restsUntil - performance.now()))
  }

  async function run() {
    const wanted = { board, tickets: [...tickets] }
    forget()
    running = true
    const own = generation
    const elapsed = startTimer()
    const missed = await refresh(wanted)
    if (own !== generation) return
    const restMs = Math.min(elapsed() * REFRESH_PAUSE_RATIO, REFRESH_PAUSE_MAX_MS)
    restsUntil = performance.now() + restMs
    running = false
    start()
    want(missed)
    if (missed.board || missed.tickets.length > 0) retry.schedule()
    else retry.reset()
  }

  function want(more: Refresh) {
    for (const id of more.tickets) tickets.add(id)
    board ||= more.board
  }

  function forget() {
    clearTimeout(timer)
    timer = undefined
    tickets.clear()
    board = false
  }

  return {
    add(wanted: Refresh) {
      want(wanted)
      start()
    },
    /** Empties the queue and forgets the running refresh. */
    clear() {
      forget()
      retry.reset()
      generation += 1
      running = false
      restsUntil = 0
    },
  }
}

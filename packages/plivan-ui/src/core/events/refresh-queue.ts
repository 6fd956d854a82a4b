import { startTimer } from '../analytics/timer.ts'
import { REFRESH_DEBOUNCE_MS, REFRESH_PAUSE_MAX_MS, REFRESH_PAUSE_RATIO } from './event-times.ts'

export interface Refresh {
  board: boolean
  tickets: string[]
}

/**
 * Gathers the records that events ask to read again. Only one refresh runs at a time. The pause
 * after it grows with its duration, so that a burst of events does not overload the server.
 */
export function createRefreshQueue(refresh: (wanted: Refresh) => Promise<void>) {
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
    await refresh(wanted)
    if (own !== generation) return
    const restMs = Math.min(elapsed() * REFRESH_PAUSE_RATIO, REFRESH_PAUSE_MAX_MS)
    restsUntil = performance.now() + restMs
    running = false
    start()
  }

  function forget() {
    clearTimeout(timer)
    timer = undefined
    tickets.clear()
    board = false
  }

  return {
    add(wanted: Refresh) {
      for (const id of wanted.tickets) tickets.add(id)
      board ||= wanted.board
      start()
    },
    /** Empties the queue and forgets the running refresh. */
    clear() {
      forget()
      generation += 1
      running = false
      restsUntil = 0
    },
  }
}

import { startTimer } from '../analytics/timer.ts'
import { REFRESH_DEBOUNCE_MS, REFRESH_PAUSE_RATIO } from './event-times.ts'

export interface Refresh {
  board: boolean
  tickets: string[]
}

/**
 * Gathers what events ask to read again. One refresh runs at a time, and the next waits in
 * proportion to what the last one took, so that a burst burdens neither server nor window.
 */
export function createRefreshQueue(refresh: (wanted: Refresh) => Promise<void>) {
  const tickets = new Set<string>()
  let board = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let running = false
  let pauseMs = REFRESH_DEBOUNCE_MS

  function start() {
    if (timer !== undefined || running || (!board && tickets.size === 0)) return
    timer = setTimeout(run, pauseMs)
  }

  async function run() {
    const wanted = { board, tickets: [...tickets] }
    clear()
    running = true
    const elapsed = startTimer()
    await refresh(wanted)
    pauseMs = Math.max(REFRESH_DEBOUNCE_MS, elapsed() * REFRESH_PAUSE_RATIO)
    running = false
    start()
  }

  function clear() {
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
    clear,
  }
}

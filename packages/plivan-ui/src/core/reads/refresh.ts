import { isRateLimited, isRefusal } from '../errors/api-error.ts'
import {
  REFRESH_DEBOUNCE_MS,
  REFRESH_PAUSE_MAX_MS,
  REFRESH_PAUSE_RATIO,
  STREAM_BACKOFF_MAX_MS,
  STREAM_BACKOFF_MIN_MS,
} from '../events/event-times.ts'

export type Refresh = ReturnType<typeof createRefresh>

/**
 * Reads something again that stands on a page, until it has been read: no later event may come to ask
 * for it. Whoever reads it tells how that went, by `landed` or `missed`. `read` must not fail.
 *
 * Only one of these reads runs at a time. The pause after it grows with its duration, so that a burst
 * of events does not overload the server.
 */
export function createRefresh(read: () => Promise<unknown>) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let wantedAt = Infinity
  let restsUntil = 0
  let failingSince: number | undefined
  /** The running read. After `stop` its end changes nothing. */
  let running: object | undefined

  function want(pauseMs: number) {
    wantedAt = Math.min(wantedAt, performance.now() + pauseMs)
    plan()
  }

  function plan() {
    clearTimeout(timer)
    if (running || wantedAt === Infinity) return
    timer = setTimeout(run, Math.max(wantedAt, restsUntil) - performance.now())
  }

  async function run() {
    const own = (running = {})
    wantedAt = Infinity
    const began = performance.now()
    await read()
    if (own !== running) return
    running = undefined
    const ended = performance.now()
    restsUntil = ended + Math.min((ended - began) * REFRESH_PAUSE_RATIO, REFRESH_PAUSE_MAX_MS)
    plan()
  }

  return {
    /** It may have changed. */
    ask: () => want(REFRESH_DEBOUNCE_MS),
    /**
     * It could not be read. The next try comes after as long as it has been failing. What the server
     * refuses is left until it changes, or until the server has been away.
     */
    missed(error: unknown) {
      const now = performance.now()
      failingSince ??= now
      if (isRefusal(error)) return
      const least = isRateLimited(error) ? STREAM_BACKOFF_MAX_MS : STREAM_BACKOFF_MIN_MS
      want(Math.min(Math.max(now - failingSince, least), STREAM_BACKOFF_MAX_MS))
    },
    landed() {
      failingSince = undefined
    },
    /** The server is back, so that what is missing need not wait any longer. */
    hurry() {
      if (failingSince === undefined) return
      restsUntil = 0
      want(0)
    },
    stop() {
      clearTimeout(timer)
      wantedAt = Infinity
      restsUntil = 0
      failingSince = undefined
      running = undefined
    },
  }
}

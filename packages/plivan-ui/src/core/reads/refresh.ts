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
 * Repeats a read that a page depends on until it succeeds, because there may be no later event that
 * triggers it. The code that reads reports each outcome with `landed` or `missed`. `read` must not
 * throw.
 *
 * Only one of these reads runs at a time. The pause after it grows with its duration, so that a
 * burst of events does not overload the server.
 */
export function createRefresh(read: () => Promise<unknown>) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let wantedAt = Infinity
  let restsUntil = 0
  let failingSince: number | undefined
  /** The running read. Its outcome is ignored after `stop`. */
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
    /** Call this when the data may have changed. */
    ask: () => want(REFRESH_DEBOUNCE_MS),
    /**
     * Call this when the read failed. The next attempt waits for as long as the failures have
     * lasted, within limits. After a refusal, only `ask` or `hurry` triggers another attempt.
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
    /** Retries a failed read immediately, because the server is back. */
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

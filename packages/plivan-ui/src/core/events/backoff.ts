import { STREAM_BACKOFF_MAX_MS, STREAM_BACKOFF_MIN_MS } from './event-times.ts'

/** Schedules retries. The delay doubles with each one until `reset` is called. */
export function createBackoff(attempt: () => unknown) {
  let delay = STREAM_BACKOFF_MIN_MS
  let timer: ReturnType<typeof setTimeout> | undefined

  return {
    schedule() {
      clearTimeout(timer)
      timer = setTimeout(attempt, delay)
      delay = Math.min(delay * 2, STREAM_BACKOFF_MAX_MS)
    },
    reset() {
      clearTimeout(timer)
      delay = STREAM_BACKOFF_MIN_MS
    },
  }
}

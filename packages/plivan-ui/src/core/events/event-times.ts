/** Events are collected for this long before the page renders them. */
export const STREAM_BATCH_MS = 100
export const STREAM_BACKOFF_MIN_MS = 1_000
export const STREAM_BACKOFF_MAX_MS = 30_000
/** Waits this long after an event before reading, so that a burst of events causes one read. */
export const REFRESH_DEBOUNCE_MS = 200
/** The pause after a read, as a multiple of the read's duration, up to the limit below. */
export const REFRESH_PAUSE_RATIO = 3
export const REFRESH_PAUSE_MAX_MS = 10_000
/** A ticket's feed shows quiet events, such as progress, at most this often. */
export const ACTIVITY_FLUSH_MS = 2_000

/** Short enough to feel live. */
export const STREAM_BATCH_MS = 100
export const STREAM_BACKOFF_MIN_MS = 1_000
export const STREAM_BACKOFF_MAX_MS = 30_000
/** Gathers the reads that a burst of events asks for. */
export const REFRESH_DEBOUNCE_MS = 400
/** After a read the server gets this many times its length to itself, up to a limit. */
export const REFRESH_PAUSE_RATIO = 3
export const REFRESH_PAUSE_MAX_MS = 10_000
/** How often a quiet change may redraw a ticket's feed. */
export const ACTIVITY_FLUSH_MS = 2_000

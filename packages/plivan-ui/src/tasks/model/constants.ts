/** The longest note with a change request or a review, in characters. */
export const NOTE_MAX = 2000
/**
 * An approval given sooner than this is treated as accidental, because a plan and its price cannot
 * be read that fast.
 */
export const READING_MS = 1000
/** How long an approval can be taken back before it is sent. */
export const APPROVE_UNDO_MS = 5000
/** How soon held approvals are tried again while another verdict is being sent. */
export const HELD_RETRY_MS = 500

/** Opening a chat this soon after its start does not close the generating panel. */
export const JUST_MADE_MS = 5000
/** The longest title taken from the beginning of a chat, in characters. */
export const TASK_TITLE_MAX = 90
/** How many of the newest events a history reads. */
export const HISTORY_EVENTS_MAX = 2000
/** How often a history updates the time of running steps. */
export const HISTORY_CLOCK_MS = 1000

/** The start of a message's id until the server has confirmed the message. */
export const LOCAL_MESSAGE_PREFIX = 'local-'
/** A shorter answer to a question with options is sent only after the operator has confirmed it. */
export const UNCLEAR_MIN_CHARS = 2
/** A single word of at most this many characters must be confirmed as well. */
export const UNCLEAR_WORD_MAX = 3

/** The longest note of a change request, and of words at a review, in characters. */
export const NOTE_MAX = 2000
/** Nobody reads what is bought, and what it costs, in less time. */
export const READING_MS = 1000
/** How long an approval can be taken back before it is sent. */
export const APPROVE_UNDO_MS = 5000
/** When held approvals are tried again while another verdict is on its way. */
export const HELD_RETRY_MS = 500

/** Opening a chat this soon after its start does not close the generating panel. */
export const JUST_MADE_MS = 5000
/** The longest title that a chat takes from its first words. */
export const TASK_TITLE_MAX = 90
/** The newest events that a history reads. */
export const HISTORY_EVENTS_MAX = 2000
/** How often its running steps look at the clock. */
export const HISTORY_CLOCK_MS = 1000

/** The start of a message's id until the server has confirmed the message. */
export const LOCAL_MESSAGE_PREFIX = 'local-'
/** A shorter answer to a question with options is sent only after the operator was asked. */
export const UNCLEAR_MIN_CHARS = 2
/** So is a single word of at most this many characters. */
export const UNCLEAR_WORD_MAX = 3

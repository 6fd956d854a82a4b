/** The maximum number of buttons on a card, and of screens that an answer offers to open. */
export const CARD_BUTTONS_MAX = 3
export const ASSISTANT_OPEN_SCREENS_MAX = 2
export const NEXT_STEPS_MAX = 3

/** The maximum number of candidates that a question names. */
export const NAMES_MAX = 3
export const SUGGESTIONS_MAX = 6
export const TASK_TITLE_MAX = 90

/** How many of the newest renders the assistant reads, and how long that list counts as fresh. */
export const ASSISTANT_RENDERS_PAGE = 50
export const ASSISTANT_RENDERS_STALE_MS = 60_000

export const SAVED_CONVERSATIONS_MAX = 20

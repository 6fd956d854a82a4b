/** A card shows at most so many buttons, and an answer opens at most so many screens. */
export const CARD_BUTTONS_MAX = 3
export const ASSISTANT_OPEN_SCREENS_MAX = 2
export const NEXT_STEPS_MAX = 3

/** A question names at most so many candidates. */
export const NAMES_MAX = 3
export const SUGGESTIONS_MAX = 6
export const TASK_TITLE_MAX = 90

/** The renders that the assistant knows, and how long they count as new. */
export const ASSISTANT_RENDERS_PAGE = 50
export const ASSISTANT_RENDERS_STALE_MS = 60_000

export const SAVED_CONVERSATIONS_MAX = 20

import { DAY } from '../lib/times.ts'

/** The space between two tiles of a row, in px. */
export const ROW_GAP = 12
/** The target height of a row of tiles, in px. */
export const ROW_TARGET = 300
/** The height of the name and the line below a picture, in px. */
export const TILE_LINES = 52

/** How often a text version is checked while it is being rendered. */
export const LIBRARY_TEXT_POLL_MS = 5000
/** The search starts after a pause in typing of this length. */
export const LIBRARY_SEARCH_DEBOUNCE_MS = 300
/** The delay after which a change reported by the server refreshes the Library. */
export const LIBRARY_REFRESH_DEBOUNCE_MS = 500
/** The same delay for the frequent changes while something is being made. */
export const LIBRARY_REFRESH_PROGRESS_MS = 10_000
/** For how long work counts as just started. */
export const LIBRARY_JUST_STARTED_MS = 30_000

/** The maximum number of members in the filter by creator. The server refuses more. */
export const LIBRARY_CREATORS_MAX = 50

/** The maximum number of items whose seen marks are stored individually. */
export const LIBRARY_SEEN_MAX = 1000
/** The share of a tile that must be visible for it to count as seen. */
export const LIBRARY_SEEN_VISIBLE = 0.5
export const LIBRARY_SEEN_DWELL_MS = 1000
export const LIBRARY_SEEN_SEND_MS = 5000
/** On a member's first visit to the Library, items up to this age count as new. */
export const LIBRARY_FIRST_NEW_MS = DAY

/** The keys under which the server stores a member's choices and seen marks for the Library. */
export const LIBRARY_ADS_ONLY_KEY = 'library.ads-only'
export const LIBRARY_CREATED_BY_KEY = 'library.created-by'
export const LIBRARY_SEEN_KEY = 'library.seen'

import { DAY } from '../lib/times.ts'

/** The space between two tiles of a row, in px. */
export const ROW_GAP = 12
/** How high a row of tiles is to be, in px. */
export const ROW_TARGET = 300
/** The name and the line below a picture, in px. */
export const TILE_LINES = 52

/** How often a text version is checked while it is being drawn. */
export const LIBRARY_TEXT_POLL_MS = 5000
/** Pauses in typing longer than this start the search. */
export const LIBRARY_SEARCH_DEBOUNCE_MS = 300
/** The Library is read again this long after the server has reported a change. */
export const LIBRARY_REFRESH_DEBOUNCE_MS = 500
/** The same for the frequent changes while something is being made. */
export const LIBRARY_REFRESH_PROGRESS_MS = 10_000
/** How long work counts as just started. */
export const LIBRARY_JUST_STARTED_MS = 30_000

/** The most members that the filter by creator takes. The server refuses more. */
export const LIBRARY_CREATORS_MAX = 50

/** The most items whose seen marks are kept one by one. */
export const LIBRARY_SEEN_MAX = 1000
/** How much of a tile must be on screen for it to count as seen. */
export const LIBRARY_SEEN_VISIBLE = 0.5
export const LIBRARY_SEEN_DWELL_MS = 1000
export const LIBRARY_SEEN_SEND_MS = 5000
/** On a member's first visit to the Library, items up to this age count as new. */
export const LIBRARY_FIRST_NEW_MS = DAY

/** The keys under which the server stores what a member has chosen or seen in the Library. */
export const LIBRARY_ADS_ONLY_KEY = 'library.ads-only'
export const LIBRARY_CREATED_BY_KEY = 'library.created-by'
export const LIBRARY_SEEN_KEY = 'library.seen'

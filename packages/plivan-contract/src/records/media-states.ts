/** Where the drawn words of a video stand; "none": there are none to drop. */
export const LIBRARY_CAPTIONS = ['none', 'shown', 'removed'] as const
/** Where the music bed of a video stands; "none": there is none to take off. */
export const LIBRARY_MUSIC_STATES = ['none', 'on', 'removed'] as const
/** Where the file of a text version stands. */
export const LIBRARY_TEXT_STATUSES = ['rendering', 'ready', 'failed'] as const

export type CaptionState = (typeof LIBRARY_CAPTIONS)[number]
export type MusicState = (typeof LIBRARY_MUSIC_STATES)[number]
export type LibraryTextStatus = (typeof LIBRARY_TEXT_STATUSES)[number]

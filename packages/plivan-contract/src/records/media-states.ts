/** Whether a video shows its captions. "none" if it has no captions that could be removed. */
export const LIBRARY_CAPTIONS = ['none', 'shown', 'removed'] as const
/** Whether the background music of a video is on. "none" if it has no removable music. */
export const LIBRARY_MUSIC_STATES = ['none', 'on', 'removed'] as const
/** The state of a text version's file. */
export const LIBRARY_TEXT_STATUSES = ['rendering', 'ready', 'failed'] as const

export type CaptionState = (typeof LIBRARY_CAPTIONS)[number]
export type MusicState = (typeof LIBRARY_MUSIC_STATES)[number]
export type LibraryTextStatus = (typeof LIBRARY_TEXT_STATUSES)[number]

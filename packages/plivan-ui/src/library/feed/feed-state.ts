import type { ErrorCode } from '@plivan/contract/error-codes.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'

/** `initial` reads the first page, `more` the next one, `refresh` the newest rows. */
export type ReadMode = 'initial' | 'more' | 'refresh'

/**
 * The features that the server supports. Except for `textVersionSupported`, a flag stays off once
 * an answer has turned it off.
 */
export interface FeedSupport {
  textVersionSupported: boolean
  createdByMeSupported: boolean
  createdBySupported: boolean
  archivedSupported: boolean
}

export interface LibraryFeedState extends FeedSupport {
  items: readonly LibraryItem[]
  status: 'loading' | 'loading-more' | 'ready' | 'error'
  error: string | null
  errorCode?: ErrorCode | undefined
  hasNextPage: boolean
  /** The total number of items; null when the server does not count them. */
  total: number | null
  /** The number of pages read so far. */
  pages: number
  refreshing: boolean
  /** The mode of the last failed read, or null after a success. */
  failed: ReadMode | null
}

export const FULL_SUPPORT: FeedSupport = {
  textVersionSupported: false,
  createdByMeSupported: true,
  createdBySupported: true,
  archivedSupported: true,
}

export const UNREAD_FEED: LibraryFeedState = {
  ...FULL_SUPPORT,
  items: [],
  status: 'loading',
  error: null,
  hasNextPage: false,
  total: null,
  pages: 0,
  refreshing: false,
  failed: null,
}

/** The state while a read is running. Quiet reads do not change it. */
export function begun(mode: ReadMode): Partial<LibraryFeedState> {
  if (mode === 'refresh') return { refreshing: true }
  if (mode === 'more') return { status: 'loading-more' }
  return { status: 'loading', items: [], pages: 0, hasNextPage: false, total: null }
}

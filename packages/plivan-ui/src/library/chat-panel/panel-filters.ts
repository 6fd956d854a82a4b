import { LIBRARY_STATUSES } from '@plivan/contract/records/library-query.ts'
import type { LibraryFeedFilter } from '../feed/feed-filter.ts'
import type { Creators } from '../filters/creators.ts'
import type { PanelTile } from './panel-tiles.ts'

export type PanelScope = 'chat' | 'library'

const CHAT_LIBRARY_FILTERS = [
  'all',
  'ready',
  'review',
  'frames',
  'uploads',
  'declined',
  'notMade',
  'archived',
] as const
export type PanelFilter = (typeof CHAT_LIBRARY_FILTERS)[number]

/**
 * Only a chat's files include videos that were not made, and only the whole Library includes
 * archived chats.
 */
export const chatLibraryFilters = (scope: PanelScope) =>
  CHAT_LIBRARY_FILTERS.filter((filter) => filter !== (scope === 'chat' ? 'archived' : 'notMade'))

const SHOWS: Record<PanelFilter, (tile: PanelTile) => boolean> = {
  all: () => true,
  ready: ({ what, status }) => what === 'video' && status === 'ready',
  review: ({ status }) => status === 'review',
  notMade: ({ notMade }) => notMade,
  frames: ({ what }) => what === 'frame',
  uploads: ({ what }) => what === 'upload',
  declined: ({ status }) => status === 'rejected',
  archived: ({ archived }) => archived,
}

export const chatLibraryShows = (tile: PanelTile, filter: PanelFilter) => SHOWS[filter](tile)

/** How many tiles each filter would show. Filters without a known count are missing. */
export type PanelCounts = Partial<Record<PanelFilter, number>>

export const chatLibraryCounts = (tiles: readonly PanelTile[]): PanelCounts =>
  Object.fromEntries(
    CHAT_LIBRARY_FILTERS.map((filter) => [filter, tiles.filter(SHOWS[filter]).length]),
  )

const EVERYTHING: LibraryFeedFilter = {
  type: 'all',
  rejected: true,
  status: LIBRARY_STATUSES,
  adsOnly: false,
}

/** Selects everything that a chat and its jobs have in the Library. */
export const chatFeedFilter = (remoteId: string): LibraryFeedFilter => ({
  ...EVERYTHING,
  ticket: remoteId,
})

/** The query that loads a filter's items from the whole Library. */
export function chatLibraryFeedFilter(filter: PanelFilter, createdBy: Creators): LibraryFeedFilter {
  if (filter === 'archived') return { ...EVERYTHING, createdBy }
  return { ...(NARROWED[filter] ?? EVERYTHING), createdBy, hideArchived: true }
}

const NARROWED: Partial<Record<PanelFilter, LibraryFeedFilter>> = {
  ready: { type: 'video', status: ['ready'] },
  review: { type: 'all', status: ['review'] },
  declined: { type: 'all', rejected: true, status: ['rejected'] },
  frames: { type: 'image', adsOnly: false },
  uploads: { type: 'all', adsOnly: false },
}

import type {
  LibraryFacetQuery,
  LibraryQuery,
  LibraryStatus,
} from '@plivan/contract/records/library-query.ts'
import { addDays } from '../../kit/filters/days.ts'
import { isoDate, startOfDay } from '../../lib/dates.ts'

export const LIBRARY_TABS = ['all', 'video', 'image'] as const
export type LibraryTab = (typeof LIBRARY_TABS)[number]

/** The filters of a list of Library items. Days are written as "2026-11-30". */
export interface LibraryFeedFilter {
  type: LibraryTab
  /** Also lists declined, skipped and failed items. */
  rejected?: boolean
  from?: string | null
  to?: string | null
  q?: string
  /** Product slugs, and "none" for items without a product. */
  product?: readonly string[]
  /** An empty list shows nothing. */
  status?: readonly LibraryStatus[]
  /** If false, uploads and key frames are listed too. */
  adsOnly?: boolean
  /** Only items that the signed-in member has made. */
  mine?: boolean
  createdBy?: readonly string[]
  hideArchived?: boolean
  /** The `remoteId` of a chat, to list only the items that it and its jobs have made. */
  ticket?: string
}

/** Two filters with the same key list the same items. */
export const libraryFeedKey = ({ type, ...filter }: LibraryFeedFilter) =>
  [
    type,
    filter.rejected ? '1' : '0',
    filter.from ?? '',
    filter.to ?? '',
    filter.q?.trim() ?? '',
    'newest',
    filter.product?.join() ?? '',
    // Without a list the usual statuses apply; an empty list shows none.
    filter.status ? filter.status.join() || 'none' : '',
    filter.adsOnly === false ? 'all' : 'ads',
    filter.mine ? 'mine' : 'everyone',
    filter.createdBy?.join() ?? '',
    filter.hideArchived ? 'live' : 'archived',
    filter.ticket ?? '',
  ].join('|')

/** An empty status list sends no request, because the server would treat it as the usual statuses. */
export const showsNothing = ({ status }: LibraryFeedFilter) => status?.length === 0

/** Also splits at "_" and "-", because an import replaces them with spaces in the file's name. */
export const searchWords = (typed: string) => typed.split(/[\s_-]+/).filter(Boolean)

/** The part of the query that is the same for pages and counts. */
const queryOf = (filter: LibraryFeedFilter) =>
  ({
    rejected: filter.rejected,
    from: dayBound(filter.from, 'from'),
    to: dayBound(filter.to, 'to'),
    q: searchWords(filter.q ?? '').join(' ') || undefined,
    product: filter.product?.join() || undefined,
    status: filter.status?.join() || undefined,
    adsOnly: filter.adsOnly === false ? false : undefined,
    mine: filter.mine,
    createdBy: filter.createdBy?.join() || undefined,
    hideArchived: filter.hideArchived,
  }) satisfies LibraryQuery

export const libraryListQuery = (filter: LibraryFeedFilter): LibraryQuery => ({
  ...queryOf(filter),
  ticket: filter.ticket,
})

export const libraryFacetsQuery = (filter: LibraryFeedFilter, now: Date): LibraryFacetQuery => ({
  ...queryOf(filter),
  media: filter.type === 'all' ? undefined : filter.type,
  today: startOfDay(now).toISOString(),
})

/** The start or end of a day in the operator's time zone, which may differ from the server's. */
function dayBound(day: string | null | undefined, bound: 'from' | 'to') {
  if (!day) return undefined
  // The end is exclusive.
  return new Date(`${bound === 'from' ? day : addDays(day, 1)}T00:00:00`).toISOString()
}

export const today = () => isoDate(new Date())

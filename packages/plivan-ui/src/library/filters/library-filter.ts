import {
  LIBRARY_SEARCH_MAX,
  LIBRARY_STATUSES,
  type LibraryStatus,
} from '@plivan/contract/records/library-query.ts'
import { LIBRARY_TABS, type LibraryFeedFilter, type LibraryTab } from '../feed/feed-filter.ts'
import { type Creators, libraryCreatedByWord, parseLibraryCreatedBy } from './creators.ts'
import { type DatePreset, datePresetOf, isDay, presetRange } from './date-presets.ts'

/** The filters of the Library page, as stored in its address. */
export interface LibraryFilter {
  type: LibraryTab
  /** Product slugs, and "none" for creatives without a product. */
  product: readonly string[]
  created: DatePreset
  /** Null unless the operator chose custom days. */
  from: string | null
  to: string | null
  status: readonly LibraryStatus[]
  /** Whether items of archived chats are included. */
  archived: boolean
  q: string
  /** Null if the address has no such filter, so that the member's stored choice applies. */
  createdBy: Creators | null
}

export const DEFAULT_LIBRARY_STATUSES = LIBRARY_STATUSES.filter((status) => status !== 'rejected')

export const NO_FILTER: LibraryFilter = {
  type: 'all',
  product: [],
  created: 'all',
  from: null,
  to: null,
  status: DEFAULT_LIBRARY_STATUSES,
  archived: false,
  q: '',
  createdBy: null,
}

const PARAMS = {
  type: 'type',
  product: 'product',
  created: 'created',
  from: 'from',
  to: 'to',
  status: 'status',
  /** Only read, for older addresses. */
  rejected: 'rejected',
  archived: 'archived',
  createdBy: 'by',
  search: 'q',
}
const OWN_PARAMS = Object.values(PARAMS)

export const normalizeStatuses = (words: readonly string[]) =>
  LIBRARY_STATUSES.filter((status) => words.includes(status))

export const sameStatuses = (a: readonly string[], b: readonly string[]) =>
  normalizeStatuses(a).join() === normalizeStatuses(b).join()

export const libraryTabOf = (word: unknown): LibraryTab =>
  LIBRARY_TABS.find((tab) => tab === word) ?? 'all'

export const hasLibraryFilterParams = (params: URLSearchParams) =>
  OWN_PARAMS.some((name) => params.has(name))

export function parseLibraryFilter(params: URLSearchParams): LibraryFilter {
  const dayOf = (name: string) => {
    const day = params.get(name)
    return isDay(day) ? day : null
  }
  const [from, to] = [dayOf(PARAMS.from), dayOf(PARAMS.to)]
  const token = params.get(PARAMS.created)
  const created = token === null && (from || to) ? 'custom' : datePresetOf(token)
  const isCustom = created === 'custom'
  return {
    type: libraryTabOf(params.get(PARAMS.type)),
    product: splitLibraryList(params.get(PARAMS.product)),
    created,
    from: isCustom ? from : null,
    to: isCustom ? to : null,
    status: parseLibraryStatuses(params),
    archived: params.get(PARAMS.archived) === 'true',
    q: (params.get(PARAMS.search) ?? '').trim().slice(0, LIBRARY_SEARCH_MAX),
    createdBy: parseLibraryCreatedBy(params.get(PARAMS.createdBy)),
  }
}

/** An empty parameter means no status at all; a missing one means the usual statuses. */
function parseLibraryStatuses(params: URLSearchParams) {
  const words = params.get(PARAMS.status)
  if (words !== null) return normalizeStatuses(words.split(','))
  return params.get(PARAMS.rejected) === 'true' ? LIBRARY_STATUSES : DEFAULT_LIBRARY_STATUSES
}

const splitLibraryList = (list: string | null) => (list ?? '').split(',').filter(Boolean)

/** Puts the filter's own parameters first and leaves all others unchanged. */
export function writeLibraryFilter(params: URLSearchParams, filter: LibraryFilter) {
  const { type, product, created, from, to, status, archived, createdBy, q } = filter
  const next = new URLSearchParams()
  if (type !== 'all') next.set(PARAMS.type, type)
  if (product.length > 0) next.set(PARAMS.product, product.join())
  if (created !== 'all') next.set(PARAMS.created, created)
  if (created === 'custom' && from) next.set(PARAMS.from, from)
  if (created === 'custom' && to) next.set(PARAMS.to, to)
  if (!sameStatuses(status, DEFAULT_LIBRARY_STATUSES)) {
    next.set(PARAMS.status, normalizeStatuses(status).join())
  }
  if (archived) next.set(PARAMS.archived, 'true')
  if (createdBy) next.set(PARAMS.createdBy, libraryCreatedByWord(createdBy))
  if (q.trim()) next.set(PARAMS.search, q.trim())
  for (const [name, value] of params) if (!OWN_PARAMS.includes(name)) next.append(name, value)
  return next
}

/** How many filters differ from their defaults. */
export const changedFilterCount = ({
  type,
  product,
  created,
  status,
  archived,
  q,
  createdBy,
}: LibraryFilter) =>
  [
    type !== 'all',
    product.length > 0,
    created !== 'all',
    archived || !sameStatuses(status, DEFAULT_LIBRARY_STATUSES),
    q !== '',
    (createdBy ?? []).length > 0,
  ].filter(Boolean).length

interface Choices {
  adsOnly: boolean
  /** The current day in the operator's time zone. */
  today: string
}

/** Converts the page's filter to the feed's filter. */
export function feedFilterOf(
  filter: LibraryFilter,
  { adsOnly, today }: Choices,
): LibraryFeedFilter {
  const { type, product, created, status, archived, q, createdBy } = filter
  const { from, to } = created === 'custom' ? filter : presetRange(created, today)
  const creators = createdBy ?? []
  return {
    type,
    product,
    from,
    to,
    status,
    // Older servers know `rejected` but not `status`.
    rejected: status.includes('rejected'),
    q,
    adsOnly,
    hideArchived: !archived,
    createdBy: creators,
  }
}

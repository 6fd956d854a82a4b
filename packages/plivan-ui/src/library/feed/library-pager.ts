import { LIBRARY_PAGE_DEFAULT, type LibraryQuery } from '@plivan/contract/records/library-query.ts'
import type {
  LibraryItem,
  LibraryMediaType,
  LibraryPage,
} from '@plivan/contract/records/library.ts'
import { api } from '../../core/api/api.ts'
import {
  libraryListQuery,
  type LibraryFeedFilter,
  type LibraryTab,
  showsNothing,
} from './feed-filter.ts'
import { madeAt, newerFirst } from './library-order.ts'

/** The paging state of one media type. */
export interface PagerSource {
  type: LibraryMediaType | undefined
  /** Rows that are loaded but not yet returned. */
  buffer: readonly LibraryItem[]
  cursor: string | null
  more: boolean
  total: number | null
}

export type LibraryPager = readonly PagerSource[]
export type FetchPage = (type?: LibraryMediaType, cursor?: string) => Promise<LibraryPage>

/** The media types that a tab reads, each as a separate list. */
const TYPES_OF: Record<LibraryTab, readonly PagerSource['type'][]> = {
  all: [undefined],
  video: ['video'],
  image: ['image_ad', 'image'],
}

export const createPager = (tab: LibraryTab): LibraryPager =>
  TYPES_OF[tab].map((type) => ({ type, buffer: [], cursor: null, more: true, total: null }))

export const pagerHasMore = (pager: LibraryPager) =>
  pager.some(({ buffer, more }) => buffer.length > 0 || more)

export function pagerTotal(pager: LibraryPager) {
  let sum = 0
  for (const { total } of pager) {
    if (total === null) return null
    sum += total
  }
  return sum
}

/**
 * Reads the next page of every type whose buffer is empty, and returns the rows of all types
 * merged, newest first. It stops where the next page of a type may contain a newer row. The given
 * pager is not modified, so a failed step can be repeated.
 */
export async function pagerNext(pager: LibraryPager, fetch: FetchPage) {
  const sources = await Promise.all(
    pager.map(async (source): Promise<PagerSource> => {
      if (source.buffer.length > 0 || !source.more) return source
      const page = await fetch(source.type, source.cursor ?? undefined)
      return {
        type: source.type,
        buffer: page.items,
        cursor: page.endCursor ?? source.cursor,
        more: page.hasNextPage && page.endCursor !== null,
        total: page.total ?? null,
      }
    }),
  )
  const items: LibraryItem[] = []
  for (let next = firstSource(sources); next; next = firstSource(sources)) {
    const [row, ...buffer] = next.buffer
    if (row) items.push(row)
    sources[sources.indexOf(next)] = { ...next, buffer }
  }
  return { pager: sources, items }
}

/**
 * The source with the newest row. Undefined if all are empty, or if another page has to be read
 * first.
 */
function firstSource(sources: readonly PagerSource[]) {
  if (sources.some(({ buffer, more }) => buffer.length === 0 && more)) return undefined
  return sources
    .filter(({ buffer }) => buffer.length > 0)
    .toSorted(({ buffer: [a] }, { buffer: [b] }) => (a && b ? newerFirst(a, b) : 0))[0]
}

/**
 * If the new rows fill more pages than this, the list is read again from the start instead of
 * merging them.
 */
const NEWEST_PAGES_MAX = 5

/**
 * Reads the newest rows without moving the pager: page by page until one contains a known row, so
 * that no new row is missed. Null if there are too many. The answer contains every row that is
 * newer than `reach`.
 */
export async function pagerNewest(
  pager: LibraryPager,
  fetch: FetchPage,
  isShown: (id: string) => boolean,
) {
  const held = new Set(pager.flatMap(({ buffer }) => buffer.map(({ id }) => id)))
  const isKnown = ({ id }: LibraryItem) => held.has(id) || isShown(id)
  const answers = await Promise.all(pager.map(({ type }) => newestOf(type, fetch, isKnown)))
  const items = new Map<string, LibraryItem>()
  const sources: PagerSource[] = []
  let reach = 0
  for (const [place, source] of pager.entries()) {
    const answer = answers[place]
    if (!answer) return null
    sources.push({ ...source, total: answer.total })
    reach = Math.max(reach, answer.reach)
    for (const item of answer.items) if (!held.has(item.id)) items.set(item.id, item)
  }
  return { pager: sources, items: [...items.values()].sort(newerFirst), reach }
}

async function newestOf(
  type: PagerSource['type'],
  fetch: FetchPage,
  isKnown: (item: LibraryItem) => boolean,
) {
  const items: LibraryItem[] = []
  let cursor: string | undefined
  for (let count = 0; count < NEWEST_PAGES_MAX; count += 1) {
    const page = await fetch(type, cursor)
    items.push(...page.items)
    const total = page.total ?? null
    const last = items.at(-1)
    if (!page.hasNextPage || page.endCursor === null || !last) return { items, total, reach: 0 }
    if (page.items.some(isKnown)) return { items, total, reach: madeAt(last) }
    cursor = page.endCursor ?? undefined
  }
  return null
}

/** The queries that together return everything a filter shows. */
export const libraryQueriesOf = (filter: LibraryFeedFilter): LibraryQuery[] =>
  showsNothing(filter)
    ? []
    : TYPES_OF[filter.type].map((type) => ({ ...libraryListQuery(filter), type }))

const EMPTY_PAGE: LibraryPage = { items: [], hasNextPage: false, endCursor: null, total: 0 }

export const fetchLibraryPage = async (
  filter: LibraryFeedFilter,
  page: Pick<LibraryQuery, 'type' | 'after' | 'first'>,
  signal?: AbortSignal,
) =>
  showsNothing(filter)
    ? EMPTY_PAGE
    : api.library.list(
        { ...libraryListQuery(filter), first: LIBRARY_PAGE_DEFAULT, ...page },
        signal,
      )

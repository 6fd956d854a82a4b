import {
  LIBRARY_CREATOR_ME,
  LIBRARY_CREATOR_NONE,
  LIBRARY_PRODUCT_NONE,
  type LibraryFacetsQuery,
  type LibraryListQuery,
  type LibraryStatus,
} from '@plivan/contract/records/library-query.ts'
import { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import type { Stored } from '../store/tables.ts'

type Item = Stored<'libraryItems'>
type ListQuery = z.output<typeof LibraryListQuery>
export type Filter = Partial<ListQuery> & Pick<z.output<typeof LibraryFacetsQuery>, 'media'>

/** What the filters need to know apart from the rows. */
export interface Surroundings {
  /** The account that asks. */
  accountId: string
  /** Archived chats, by their `remoteId`. */
  archivedChats: ReadonlySet<string | null>
  /** Tickets that wait for a review, by their `remoteId`. */
  atReview: ReadonlySet<string | null>
}

const DAY_MS = 24 * 60 * 60_000
const SHOWN_UNASKED = ['review', 'generating', 'ready', 'draft']

export const findItems = (items: Item[], filter: Filter, around: Surroundings) =>
  items.filter((item) => fits(item, filter, around))

function fits(item: Item, filter: Filter, around: Surroundings) {
  const { type, media, product, createdBy, ticket, from, to, q } = filter
  const statuses = wordsOf(filter.status) ?? [
    ...SHOWN_UNASKED,
    ...(filter.rejected ? ['rejected'] : []),
  ]
  const creators = filter.mine ? [LIBRARY_CREATOR_ME] : wordsOf(createdBy)
  return (
    (!type || item.type === type) &&
    (!media || item.media === media) &&
    (!ticket || item.ticketId === ticket || item.chatId === ticket) &&
    (filter.adsOnly === false || item.kind === 'ad') &&
    (!filter.hideArchived || !around.archivedChats.has(item.chatId)) &&
    (wordsOf(product)?.includes(item.product || LIBRARY_PRODUCT_NONE) ?? true) &&
    (!creators || isBy(item, creators, around)) &&
    statuses.includes(statusOf(item, around)) &&
    (!from || item.createdAt >= new Date(from).toISOString()) &&
    (!to || item.createdAt < endOf(to)) &&
    (!q || holds(item, q))
  )
}

/** An empty filter excludes nothing, just like a missing one. */
const wordsOf = (list: string | undefined) => (list ? list.split(',') : undefined)

/** Rows without a creator count as made by the account that asks. */
const isBy = ({ createdBy }: Item, creators: string[], { accountId }: Surroundings) =>
  createdBy
    ? creators.includes(createdBy) ||
      (createdBy === accountId && creators.includes(LIBRARY_CREATOR_ME))
    : creators.includes(LIBRARY_CREATOR_NONE) || creators.includes(LIBRARY_CREATOR_ME)

export function statusOf({ verdict, ticketId }: Item, { atReview }: Surroundings): LibraryStatus {
  if (verdict === 'rendering') return 'generating'
  if (verdict === 'approved' || verdict === 'done') return 'ready'
  if (verdict !== 'pending') return 'rejected'
  return atReview.has(ticketId) ? 'review' : 'draft'
}

/** A bound without a time includes its whole day. */
const endOf = (bound: string) =>
  new Date(Date.parse(bound) + (bound.includes('T') ? 0 : DAY_MS)).toISOString()

function holds({ givenName, runName, ticketTitle, product, concept }: Item, words: string) {
  const text = [givenName ?? runName, ticketTitle, product, concept].join(' ').toLowerCase()
  return words
    .toLowerCase()
    .split(/\s+/)
    .every((word) => text.includes(word))
}

/** One page of the sorted rows. A cursor also works when the row that it names was deleted. */
export function pageOf(items: Item[], { sort, after, first }: ListQuery) {
  const keyOf = ({ id, product, createdAt }: Item): Key => [
    sort === 'product' ? product : '',
    // Newest first.
    -Date.parse(createdAt),
    id,
  ]
  const ordered = items
    .map((item) => ({ item, key: keyOf(item) }))
    .sort((a, b) => compare(a.key, b.key))
  const last = after && readCursor(after)
  const start = last ? ordered.findIndex(({ key }) => compare(key, last) > 0) : 0
  const page = start < 0 ? [] : ordered.slice(start, start + first)
  const end = page.at(-1)
  return {
    items: page.map(({ item }) => item),
    hasNextPage: start >= 0 && start + first < ordered.length,
    endCursor: end ? Buffer.from(JSON.stringify(end.key)).toString('base64url') : null,
  }
}

const KeySchema = z.tuple([z.string(), z.number(), z.string()])
type Key = z.infer<typeof KeySchema>

function readCursor(cursor: string) {
  try {
    return KeySchema.parse(JSON.parse(Buffer.from(cursor, 'base64url').toString()))
  } catch {
    return refuse('VALIDATION', 'There is no such page.', { field: 'after' })
  }
}

function compare(a: Key, b: Key) {
  const at = a.findIndex((part, place) => part !== b[place])
  if (at < 0) return 0
  return (a[at] ?? 0) < (b[at] ?? 0) ? -1 : 1
}

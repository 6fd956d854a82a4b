import {
  LIBRARY_CREATOR_ME,
  LIBRARY_CREATOR_NONE,
  LIBRARY_PRODUCT_NONE,
  type LibraryFacetsQuery,
  type LibraryListQuery,
  type LibraryStatus,
} from '@plivan/contract/records/library-query.ts'
import type { z } from 'zod'
import type { Stored } from '../store/tables.ts'
import { nameOf } from './stored-item.ts'

export type Item = Stored<'libraryItems'>
export type Filter = Partial<z.output<typeof LibraryListQuery>> &
  Pick<z.output<typeof LibraryFacetsQuery>, 'media'>

/** The data that the filters need in addition to the rows. */
export interface FilterContext {
  /** The account that makes the request. */
  accountId: string
  /** When each chat was archived, by its `remoteId`. Null for one that is not archived. */
  archivedAt: ReadonlyMap<string | null, string | null>
  /** The `remoteId` of each ticket that awaits this account's review. */
  atReview: ReadonlySet<string | null>
  /** The current product names, by slug. */
  productNames: ReadonlyMap<string, string>
}

type Test = (item: Item) => boolean
/** The menus of the filter bar. `rest` covers all filters that have no menu. */
export const MENUS = ['type', 'product', 'dates', 'status', 'creator', 'archived', 'rest'] as const
export type Menu = (typeof MENUS)[number]

const DAY_MS = 24 * 60 * 60_000
const SHOWN_UNASKED = ['review', 'generating', 'ready', 'draft']

/**
 * Creates one test for each menu. Everything that does not depend on a row is computed here only
 * once.
 */
export function testsOf(filter: Filter, around: FilterContext): Record<Menu, Test> {
  const { type, media, ticket } = filter
  const statuses = wordsOf(filter.status) ?? [
    ...SHOWN_UNASKED,
    ...(filter.rejected ? ['rejected'] : []),
  ]
  const products = wordsOf(filter.product)
  const creators = filter.mine ? [LIBRARY_CREATOR_ME] : wordsOf(filter.createdBy)
  const from = filter.from && new Date(filter.from).toISOString()
  const to = filter.to && endOf(filter.to)
  const searched = filter.q?.toLowerCase().split(/\s+/) ?? []
  return {
    type: (item) => (!type || item.type === type) && (!media || item.media === media),
    product: (item) => products?.includes(item.product || LIBRARY_PRODUCT_NONE) ?? true,
    dates: ({ createdAt }) => (!from || createdAt >= from) && (!to || createdAt < to),
    status: (item) => statuses.includes(statusOf(item, around)),
    creator: (item) => !creators || isBy(item, creators, around),
    archived: (item) => !filter.hideArchived || !isArchived(item, around),
    rest: (item) =>
      (filter.adsOnly === false || item.kind === 'ad') &&
      (!ticket || item.ticketId === ticket || item.chatId === ticket) &&
      holds(item, searched, around),
  }
}

export function findItems(items: Item[], filter: Filter, around: FilterContext) {
  const tests = Object.values(testsOf(filter, around))
  return items.filter((item) => tests.every((test) => test(item)))
}

/** An empty filter excludes nothing, just like a missing one. */
const wordsOf = (list: string | undefined) => (list ? list.split(',') : undefined)

/** Rows without a creator count as made by the account that makes the request. */
const isBy = ({ createdBy }: Item, creators: string[], { accountId }: FilterContext) =>
  createdBy
    ? creators.includes(createdBy) ||
      (createdBy === accountId && creators.includes(LIBRARY_CREATOR_ME))
    : creators.includes(LIBRARY_CREATOR_NONE) || creators.includes(LIBRARY_CREATOR_ME)

export function statusOf(
  { verdict, ticketId, textVersion }: Item,
  { atReview }: FilterContext,
): LibraryStatus {
  if (verdict === 'rendering' || textVersion?.status === 'rendering') return 'generating'
  if (textVersion?.status === 'failed') return 'draft'
  if (verdict === 'approved' || verdict === 'done') return 'ready'
  if (verdict !== 'pending') return 'rejected'
  return atReview.has(ticketId) ? 'review' : 'draft'
}

/** Whether an item was archived with its chat. Text that was put on a video later was not. */
export function isArchived({ chatId, textVersion, createdAt }: Item, around: FilterContext) {
  const archivedAt = around.archivedAt.get(chatId) ?? null
  return archivedAt !== null && (!textVersion || createdAt <= archivedAt)
}

/** Returns the end of a date filter. A date without a time includes the whole day. */
const endOf = (bound: string) =>
  new Date(Date.parse(bound) + (bound.includes('T') ? 0 : DAY_MS)).toISOString()

function holds(item: Item, words: string[], { productNames }: FilterContext) {
  if (words.length === 0) return true
  const { ticketTitle, product, concept } = item
  const productName = productNames.get(product)
  const text = [nameOf(item), ticketTitle, product, productName, concept].join(' ').toLowerCase()
  return words.every((word) => text.includes(word))
}

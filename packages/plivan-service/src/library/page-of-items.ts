import type { LibraryListQuery } from '@plivan/contract/records/library-query.ts'
import { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import type { Item } from './filter-items.ts'

type Order = Pick<z.output<typeof LibraryListQuery>, 'sort' | 'after' | 'first'>

/**
 * A row's position in the sort order. Times are compared as text, which is faster in long
 * Libraries.
 */
const PlaceSchema = z.object({ product: z.string(), createdAt: z.string(), id: z.string() })
type Place = z.infer<typeof PlaceSchema>

/** Returns one page of the sorted rows. A cursor remains valid after its row was deleted. */
export function pageOf(items: Item[], { sort, after, first }: Order) {
  const compare = sort === 'product' ? byProduct : newestFirst
  const ordered = items.toSorted(compare)
  const last = after && readCursor(after)
  const start = last ? ordered.findIndex((item) => compare(item, last) > 0) : 0
  const page = start < 0 ? [] : ordered.slice(start, start + first)
  const end = page.at(-1)
  return {
    items: page,
    hasNextPage: start >= 0 && start + first < ordered.length,
    endCursor: end ? cursorOf(end) : null,
  }
}

const newestFirst = (a: Place, b: Place) =>
  -compareTexts(a.createdAt, b.createdAt) || compareTexts(a.id, b.id)

const byProduct = (a: Place, b: Place) => compareTexts(a.product, b.product) || newestFirst(a, b)

/** Compares by code units, which is much faster than a locale-aware comparison. */
const compareTexts = (a: string, b: string) => (a === b ? 0 : a < b ? -1 : 1)

const cursorOf = ({ product, createdAt, id }: Place) =>
  Buffer.from(JSON.stringify({ product, createdAt, id })).toString('base64url')

function readCursor(cursor: string) {
  try {
    return PlaceSchema.parse(JSON.parse(Buffer.from(cursor, 'base64url').toString()))
  } catch {
    return refuse('VALIDATION', 'There is no such page.', { field: 'after' })
  }
}

import { LIBRARY_PAGE_MAX, type LibraryQuery } from '@plivan/contract/records/library-query.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { api } from '../../core/api/api.ts'

export const LIBRARY_DOWNLOAD_MAX_ITEMS = 5000

export interface LibrarySearch {
  /** One query for each media type that the filters show. Without queries, nothing is found. */
  queries: readonly LibraryQuery[]
  /** An additional filter that the page applies to every row. */
  keep?: (item: LibraryItem) => boolean
}

interface CollectOptions {
  signal: AbortSignal
  onFound: (count: number) => void
  list?: typeof api.library.list
  maxItems?: number
}

/** Reads all items that match the filters, page by page, newest first. */
export async function collectLibraryItems(
  { queries, keep = () => true }: LibrarySearch,
  {
    signal,
    onFound,
    list = api.library.list,
    maxItems = LIBRARY_DOWNLOAD_MAX_ITEMS,
  }: CollectOptions,
) {
  const found = new Map<string, LibraryItem>()
  let truncated = false

  async function readAll(query: LibraryQuery) {
    let count = 0
    let after: string | undefined
    do {
      signal.throwIfAborted()
      const first = Math.min(LIBRARY_PAGE_MAX, maxItems - count)
      const page = await list({ ...query, first, ...(after && { after }) }, signal)
      const fresh = page.items.filter((item) => !found.has(item.id) && keep(item))
      for (const item of fresh) found.set(item.id, item)
      count += fresh.length
      onFound(found.size)
      after = (page.hasNextPage && page.endCursor) || undefined
    } while (after && count < maxItems)
    if (after) truncated = true
  }

  for (const query of queries) await readAll(query)
  const items = [...found.values()].sort(
    (a, b) => Date.parse(b.createdAt) - Date.parse(a.createdAt),
  )
  return { items: items.slice(0, maxItems), truncated: truncated || items.length > maxItems }
}

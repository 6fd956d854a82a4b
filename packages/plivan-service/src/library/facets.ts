import { LIBRARY_STATUSES, type LibraryFacets } from '@plivan/contract/records/library-query.ts'
import type { StoredProduct } from '../products/stored-product.ts'
import type { Stored } from '../store/tables.ts'
import { type Filter, findItems, type Surroundings, statusOf } from './find-items.ts'

/** Counts the rows that each choice of a menu would show. The menu's own filter is left out. */
export function facetsOf(
  items: Stored<'libraryItems'>[],
  filter: Filter,
  around: Surroundings,
  products: Pick<StoredProduct, 'slug' | 'name' | 'imageUrl'>[],
): LibraryFacets {
  const without = (choice: Filter) => findItems(items, { ...filter, ...choice }, around)
  const ofAnyStatus = without({ status: LIBRARY_STATUSES.join() })
  const ofAnyProduct = without({ product: undefined })
  const byAnybody = without({ createdBy: undefined, mine: false })
  const withArchived = without({ hideArchived: false })
  return {
    total: findItems(items, filter, around).length,
    status: countBy(ofAnyStatus, (item) => statusOf(item, around)),
    type: countBy(without({ type: undefined, media: undefined }), ({ type }) => type),
    archived: withArchived.filter(({ chatId }) => around.archivedChats.has(chatId)).length,
    createdBy: countBy(byAnybody, ({ createdBy }) => createdBy ?? 'none'),
    products: products.flatMap(({ slug: id, name, imageUrl }) => {
      const count = ofAnyProduct.filter(({ product }) => product === id).length
      return count > 0 ? [{ id, name, imageUrl, count }] : []
    }),
  }
}

function countBy<Entry>(entries: Entry[], wordOf: (entry: Entry) => string) {
  const counts: Record<string, number> = {}
  for (const entry of entries) counts[wordOf(entry)] = (counts[wordOf(entry)] ?? 0) + 1
  return counts
}

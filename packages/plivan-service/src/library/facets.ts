import {
  LIBRARY_DATE_PRESET_DAYS,
  type LibraryFacets,
} from '@plivan/contract/records/library-query.ts'
import type { StoredProduct } from '../products/stored-product.ts'
import {
  type Filter,
  type Item,
  type Menu,
  MENUS,
  type FilterContext,
  isArchived,
  statusOf,
  testsOf,
} from './filter-items.ts'

const DAY_MS = 24 * 60 * 60_000

/** Counts the rows that each option of a menu would show, ignoring the menu's own filter. */
export function facetsOf(
  items: Item[],
  filter: Filter,
  around: FilterContext,
  { products, today }: { products: CountedProduct[]; today: string },
): LibraryFacets {
  const { all, without } = sortOut(items, filter, around)
  const countOf = countBy(without('product'), ({ product }) => product)
  return {
    total: all.length,
    status: countBy(without('status'), (item) => statusOf(item, around)),
    type: countBy(without('type'), ({ type }) => type),
    created: countDates(without('dates'), today),
    archived: without('archived').filter((item) => isArchived(item, around)).length,
    createdBy: countBy(without('creator'), ({ createdBy }) => createdBy ?? 'none'),
    products: products.flatMap(({ slug: id, name, imageUrl }) => {
      const count = countOf[id] ?? 0
      return count > 0 ? [{ id, name, imageUrl, count }] : []
    }),
  }
}

type CountedProduct = Pick<StoredProduct, 'slug' | 'name' | 'imageUrl'>

/** Tests each row once. A row that only one menu hides is counted for that menu. */
function sortOut(items: Item[], filter: Filter, around: FilterContext) {
  const tests = testsOf(filter, around)
  const all: Item[] = []
  const hidden = new Map<Menu, Item[]>(MENUS.map((menu) => [menu, []]))
  for (const item of items) {
    const first = MENUS.find((menu) => !tests[menu](item))
    if (first === undefined) all.push(item)
    else if (MENUS.every((menu) => menu === first || tests[menu](item))) {
      hidden.get(first)?.push(item)
    }
  }
  return { all, without: (menu: Menu) => [...all, ...(hidden.get(menu) ?? [])] }
}

function countDates(items: Item[], today: string) {
  const counts: Record<string, number> = { all: items.length }
  for (const [preset, days] of Object.entries(LIBRARY_DATE_PRESET_DAYS)) {
    const from = new Date(Date.parse(today) - (days - 1) * DAY_MS).toISOString()
    counts[preset] = items.filter(({ createdAt }) => createdAt >= from).length
  }
  return counts
}

function countBy<Entry>(entries: Entry[], wordOf: (entry: Entry) => string) {
  const counts: Record<string, number> = {}
  for (const entry of entries) counts[wordOf(entry)] = (counts[wordOf(entry)] ?? 0) + 1
  return counts
}

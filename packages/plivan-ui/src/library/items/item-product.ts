import { LIBRARY_PRODUCT_NONE } from '@plivan/contract/records/library-query.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'

/** "Amber candle" becomes "amber-candle". */
export const librarySlug = (text: string) =>
  text
    .toLowerCase()
    .split(/[^\p{L}\p{N}]+/u)
    .filter(Boolean)
    .join('-')

/** The slug of an item's product, or null. Older rows may contain the product's name instead. */
export const libraryItemProductId = ({ productId, product }: LibraryItem) =>
  productId || (/^[a-z\d-]+$/.test(product) ? product : librarySlug(product)) || null

interface NamedProduct {
  slug: string
  name: string
}

/** Whether an item's product is among the selected ones. Rows may name it by slug or by name. */
export function productHolds(
  selected: readonly string[],
  productId: string | null,
  products: readonly NamedProduct[],
) {
  if (selected.length === 0) return true
  if (!productId) return selected.includes(LIBRARY_PRODUCT_NONE)
  if (selected.includes(productId)) return true
  const wanted = productId.trim().toLowerCase()
  return products.some(
    ({ slug, name }) =>
      selected.includes(slug) &&
      (slug.toLowerCase() === wanted || name.trim().toLowerCase() === wanted),
  )
}

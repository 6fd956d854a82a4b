import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { Product } from '@plivan/contract/records/product.ts'

/** No product has this slug. */
export const ALL_PRODUCTS = '*'

export interface PickerNarrow {
  /** A slug, or `ALL_PRODUCTS`. */
  product: string
  query: string
}

type Found = Pick<LibraryItem, 'name' | 'product' | 'ticketTitle'>
type Named = Pick<Product, 'slug' | 'name'>

/** Every word may stand in the name, in the product or in the chat that made the item. */
export function pickerMatches(
  { name, product, ticketTitle }: Found,
  narrow: PickerNarrow,
  nameOf: (slug: string) => string,
) {
  const slug = product.trim()
  if (narrow.product !== ALL_PRODUCTS && slug !== narrow.product) return false
  const text = [name, nameOf(slug), slug, ticketTitle].join(' ').toLowerCase()
  const words = narrow.query.toLowerCase().split(/\s+/).filter(Boolean)
  return words.every((word) => text.includes(word))
}

/** The products to choose from, also those that only items still name. */
export function pickerProducts(
  items: readonly Pick<LibraryItem, 'product'>[],
  catalogue: readonly Named[],
  selected = ALL_PRODUCTS,
): Named[] {
  const names = new Map(catalogue.map(({ slug, name }) => [slug, name.trim() || slug]))
  const named = [...items.map(({ product }) => product.trim()), selected]
  for (const slug of named) {
    if (slug && slug !== ALL_PRODUCTS && !names.has(slug)) names.set(slug, slug)
  }
  return [...names]
    .map(([slug, name]) => ({ slug, name }))
    .sort((a, b) => a.name.localeCompare(b.name) || a.slug.localeCompare(b.slug))
}

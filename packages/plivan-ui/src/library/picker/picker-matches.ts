import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { Product } from '@plivan/contract/records/product.ts'
import { isoDate } from '../../lib/dates.ts'
import { searchWords } from '../feed/feed-filter.ts'
import { presetRange } from '../filters/date-presets.ts'
import type { LibraryFilter } from '../filters/library-filter.ts'

/** Stands for all products. It cannot be the slug of one. */
export const ALL_PRODUCTS = '*'

export interface PickerFilter extends Pick<LibraryFilter, 'type' | 'created' | 'from' | 'to'> {
  /** A slug, or `ALL_PRODUCTS`. */
  product: string
  query: string
}

export const EVERYTHING: PickerFilter = {
  type: 'all',
  product: ALL_PRODUCTS,
  query: '',
  created: 'all',
  from: null,
  to: null,
}

type Found = Pick<LibraryItem, 'name' | 'media' | 'product' | 'ticketTitle' | 'createdAt'>
type Named = Pick<Product, 'slug' | 'name'>

/**
 * Whether an item matches the filters. Each search word must occur in its name, its product or the
 * title of its chat.
 */
export function pickerMatches(
  { name, media, product, ticketTitle, createdAt }: Found,
  narrow: PickerFilter,
  nameOf: (slug: string) => string,
  today: string,
) {
  if (narrow.type !== 'all' && media !== narrow.type) return false
  const { from, to } = narrow.created === 'custom' ? narrow : presetRange(narrow.created, today)
  const day = isoDate(new Date(createdAt))
  if ((from && day < from) || (to && day > to)) return false
  const slug = product.trim()
  if (narrow.product !== ALL_PRODUCTS && slug !== narrow.product) return false
  const text = [name, nameOf(slug), slug, ticketTitle].join(' ').toLowerCase()
  return searchWords(narrow.query.toLowerCase()).every((word) => text.includes(word))
}

/**
 * The products to choose from, including those that items still name but the catalogue no longer
 * contains.
 */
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

import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { photoCountOf } from '../../brands/entry/photo-count.ts'
import { priceWords } from '../../brands/entry/price-words.ts'
import { SETTINGS_PRODUCTS_COPY as COPY } from './settings-products-copy.ts'

/**
 * Sorts the newest products first. Products just added in this window may have no time yet and
 * count as the newest.
 */
export function newestFirst(products: readonly CreativeProduct[]) {
  const timed = products.map((product, place) => ({
    product,
    time: timeOf(product, place - products.length),
  }))
  return timed.toSorted((a, b) => compare(b.time, a.time)).map(({ product }) => product)
}

const compare = (a: number, b: number) => (a === b ? 0 : a - b)

function timeOf({ createdAt, isNew }: CreativeProduct, place: number) {
  const time = Date.parse(createdAt ?? '')
  if (!Number.isNaN(time)) return time
  // Products further down the list were added later.
  return isNew ? Number.MAX_SAFE_INTEGER + place : -Infinity
}

/** Returns the price and the number of photos: "$28 · 6 photos". */
export function productLine(product: CreativeProduct) {
  const photos = photoCountOf(product)
  return [priceWords(product), photos !== undefined && COPY.photos(photos)]
    .filter(Boolean)
    .join(' · ')
}

/** Filters the products by name. */
export function filterProducts(products: readonly CreativeProduct[], typed: string) {
  const words = typed.trim().toLowerCase()
  return products.filter(({ name }) => name.toLowerCase().includes(words))
}

import type { StoredItem } from '../../library/stored-item.ts'
import type { StoredProduct } from '../../products/stored-product.ts'
import type { Creative } from './account-change.ts'

/**
 * Returns the product that an ad sells. A product that was added by hand may have no page for the
 * ad to link to.
 */
export function advertisedProduct(
  { url, link }: Creative,
  products: readonly StoredProduct[],
  items: readonly StoredItem[],
) {
  const shown = items.find(
    (item) => item.url === url || item.versions.some((version) => version.url === url),
  )
  return (
    products.find(({ slug }) => slug === shown?.product) ??
    products.find((product) => product.link && pageOf(product.link) === pageOf(link))
  )
}

/** Removes the tracking parameters from an ad's link. */
const pageOf = (link: string) => link.replace(/[?#].*$/, '')

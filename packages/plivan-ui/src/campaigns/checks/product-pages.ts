import { isSamePage } from '../entry/same-page.ts'
import { partsOf } from './addresses.ts'

/** A product with the page on which the shop sells it. */
export interface SoldProduct {
  slug: string
  name: string
  link?: string | null | undefined
}

/** Records name a product by its slug or by its name. */
export const productNamed = <Sold extends SoldProduct>(
  products: readonly Sold[],
  named: string | null | undefined,
) => products.find(({ slug, name }) => named === slug || named === name)

/**
 * The other product to whose page an ad's link leads. A product without a page of its own may be
 * sold on the home page of the link's site.
 */
export const otherProductAt = (
  link: string,
  page: string | null | undefined,
  products: readonly SoldProduct[],
) =>
  isSamePage(page || partsOf(link)?.host, link)
    ? undefined
    : products.find((one) => isSamePage(one.link, link))

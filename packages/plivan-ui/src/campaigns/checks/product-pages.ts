import { isSamePage } from '../entry/same-page.ts'
import { partsOf } from './addresses.ts'

/** A product and the page on which the shop sells it. */
export interface SoldProduct {
  slug: string
  name: string
  link?: string | null | undefined
}

/** Finds a product by its slug or its name, because records may contain either. */
export const productNamed = <Sold extends SoldProduct>(
  products: readonly Sold[],
  named: string | null | undefined,
) => products.find(({ slug, name }) => named === slug || named === name)

/**
 * Returns the product that the ad's link leads to, if it is not the ad's own. A product without its
 * own page may be sold on the home page of the link's site.
 */
export const otherProductAt = (
  link: string,
  page: string | null | undefined,
  products: readonly SoldProduct[],
) =>
  isSamePage(page || partsOf(link)?.host, link)
    ? undefined
    : products.find((one) => isSamePage(one.link, link))

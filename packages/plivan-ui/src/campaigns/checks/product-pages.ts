import { compareUrls, normalizeUrl } from './addresses.ts'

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

/** The other product to whose page the link of an ad leads. */
export const otherProductAt = (
  link: string,
  page: string | null | undefined,
  products: readonly SoldProduct[],
) =>
  page && !isSamePage(page, link) ? products.find((one) => isSamePage(one.link, link)) : undefined

function isSamePage(page: string | null | undefined, link: string) {
  const [one, other] = [normalizeUrl(page ?? ''), normalizeUrl(link)]
  return one !== null && other !== null && compareUrls(one, other) === 'same'
}

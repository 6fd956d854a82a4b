/** The parts of an ad that tell which product it sells. */
export interface Advertising {
  campaignId?: string
  creative?: { product?: string | null | undefined; link?: string | null | undefined } | null
}

/** Campaigns that advertise the same product. `productId` is its slug, or empty. */
export interface ProductCampaigns {
  productId: string
  campaignIds: readonly string[]
  archived?: boolean | undefined
}

export interface SoldProduct {
  slug: string
  link?: string | null | undefined
}

/**
 * Returns the products that an ad sells: the one in its video or picture, or else those on the page
 * that it leads to, or else the one of its campaign. Several products can share a page.
 */
export function advertisedProducts<Product extends SoldProduct>(
  { campaignId, creative }: Advertising,
  products: readonly Product[],
  groups: readonly ProductCampaigns[] = [],
): readonly Product[] {
  const page = pageOf(creative?.link)
  const group = groups.find(
    ({ archived, campaignIds }) => !archived && campaignId && campaignIds.includes(campaignId),
  )
  const found = [
    products.filter(({ slug }) => slug === creative?.product),
    products.filter(({ link }) => page && pageOf(link) === page),
    products.filter(({ slug }) => slug === group?.productId),
  ]
  return found.find((sold) => sold.length > 0) ?? []
}

/** Removes the parts of a link that do not change the page, such as tracking parameters. */
const pageOf = (link: string | null | undefined) =>
  link?.replace(/^https?:\/\/(?:www\.)?/i, '').replace(/\/*(?:[?#].*)?$/, '')

import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { shopWebsite } from '../../../account/entry/shop-website.ts'
import { brandLink } from '../../../brands/entry/brand-link.ts'
import { useBrandsStore } from '../../../brands/entry/brands-store.ts'
import { useProductsStore } from '../../../brands/entry/products-store.ts'
import { api } from '../../../core/api/api.ts'
import { brandProfile } from '../../../core/reads/brand-profile.ts'
import { queryClient } from '../../../core/reads/query-client.ts'
import { withTrackingOf } from '../../checks/addresses.ts'
import { otherProductAt, productNamed, type SoldProduct } from '../../checks/product-pages.ts'
import { isSamePage } from '../../entry/same-page.ts'
import { prefillFor, textWithLink } from '../../rows/publish-words.ts'
import type { AdSetView, CampaignsData } from '../../state/campaigns-data.ts'

/**
 * Returns the initial copy for an item's ad, taken from the ad set. Only the link is the product's
 * own if the ad set has sold another product so far, or if its ads lead to a former page.
 */
export async function firstWords(
  data: CampaignsData,
  adSet: Pick<AdSetView, 'id' | 'campaignId'>,
  { productId, product }: Pick<LibraryItem, 'productId' | 'product'>,
) {
  const words = prefillFor(data, adSet)
  // If the catalogue cannot be read, the link is not changed, and the card does not warn about it.
  await useProductsStore.getState().load()
  const products = useProductsStore.getState().real
  const page = productNamed(products, productId || product)?.link
  if (!words.link) {
    // In a new shop, there is no other ad from which the first one could take its link.
    const link = page || (await shopWebsite()) || (await brandWebsite())
    return { ...words, link, text: textWithLink(words.text, link) }
  }
  if (!page || isSamePage(page, words.link)) return words
  const isFormer = data.formerPages.some((former) => isSamePage(former, words.link))
  const isOther =
    isFormer ||
    otherProductAt(words.link, page, products) ||
    (await isOfDeleted(data, words.link, products))
  if (!isOther) return words
  const link = isFormer ? withTrackingOf(words.link, page) : page
  return { ...words, link, text: textWithLink(words.text, link) }
}

/** Whether a link comes from the ad of a deleted product, whose page may be gone too. */
async function isOfDeleted({ ads }: CampaignsData, link: string, products: readonly SoldProduct[]) {
  const ad = ads.find((one) => one.link.trim() === link)
  // An ad that was not created in this app has no Library item.
  const item = ad && (await api.library.asset(ad.creativeId).catch(() => undefined))
  const sold = item?.productId || item?.product
  return Boolean(sold) && !productNamed(products, sold)
}

/**
 * Returns the website of a company, for which the start steps record none. Empty if there are
 * several brands, any of which could be meant.
 */
async function brandWebsite() {
  await useBrandsStore.getState().load()
  const [brand, ...others] = useBrandsStore.getState().brands
  if (brand) return others.length === 0 ? brand.link : ''
  const profile = await queryClient.ensureQueryData(brandProfile).catch(() => null)
  return brandLink(profile?.website ?? '')
}

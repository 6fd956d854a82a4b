import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { shopWebsite } from '../../../account/entry/shop-website.ts'
import { brandLink } from '../../../brands/entry/brand-link.ts'
import { useBrandsStore } from '../../../brands/entry/brands-store.ts'
import { useProductsStore } from '../../../brands/entry/products-store.ts'
import { api } from '../../../core/api/api.ts'
import { brandProfile } from '../../../core/reads/brand-profile.ts'
import { queryClient } from '../../../core/reads/query-client.ts'
import { otherProductAt, productNamed, type SoldProduct } from '../../checks/product-pages.ts'
import { isSamePage } from '../../entry/same-page.ts'
import { prefillFor, textWithLink } from '../../rows/publish-words.ts'
import type { AdSetView, CampaignsData } from '../../state/campaigns-data.ts'

/**
 * The words that the ad of an item starts with. They come from the ad set, but an ad for a soap
 * must not link to the candle that the ad set has sold so far.
 */
export async function firstWords(
  data: CampaignsData,
  adSet: Pick<AdSetView, 'id' | 'campaignId'>,
  { productId, product }: Pick<LibraryItem, 'productId' | 'product'>,
) {
  const words = prefillFor(data, adSet)
  // If the catalogue cannot be read, the link stays as it is, and the card does not warn about it.
  await useProductsStore.getState().load()
  const products = useProductsStore.getState().real
  const page = productNamed(products, productId || product)?.link
  if (!words.link) {
    // The first ad of a new shop has no other ad to take its link from.
    const link = page || (await shopWebsite()) || (await brandWebsite())
    return { ...words, link, text: textWithLink(words.text, link) }
  }
  if (!page || isSamePage(page, words.link)) return words
  const isOther =
    otherProductAt(words.link, page, products) || (await isOfDeleted(data, words.link, products))
  return isOther ? { ...words, link: page, text: textWithLink(words.text, page) } : words
}

/** Whether a link comes from the ad of a product that the shop has deleted, perhaps with its page. */
async function isOfDeleted({ ads }: CampaignsData, link: string, products: readonly SoldProduct[]) {
  const ad = ads.find((one) => one.link.trim() === link)
  // An ad that was not made here has no item in the Library.
  const item = ad && (await api.library.asset(ad.creativeId).catch(() => undefined))
  const sold = item?.productId || item?.product
  return Boolean(sold) && !productNamed(products, sold)
}

/**
 * The website for companies, which skip the start steps. Empty when there are several brands,
 * because any of them could be meant.
 */
async function brandWebsite() {
  await useBrandsStore.getState().load()
  const [brand, ...others] = useBrandsStore.getState().brands
  if (brand) return others.length === 0 ? brand.link : ''
  const profile = await queryClient.ensureQueryData(brandProfile).catch(() => null)
  return brandLink(profile?.website ?? '')
}

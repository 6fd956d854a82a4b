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
 * The first words of an ad of an item. They are those of the ad set, but whoever sees a soap is not
 * led to the candle that the ad set sold so far.
 */
export async function firstWords(
  data: CampaignsData,
  adSet: Pick<AdSetView, 'id' | 'campaignId'>,
  { productId, product }: Pick<LibraryItem, 'productId' | 'product'>,
) {
  const words = prefillFor(data, adSet)
  // Without the catalogue the link stays, and the card says nothing about it.
  await useProductsStore.getState().load()
  const products = useProductsStore.getState().real
  const page = productNamed(products, productId || product)?.link
  if (!words.link) {
    // The first ad of a new shop has no other ad to learn its address from.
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
  // An ad that was not made here shows nothing of the Library.
  const item = ad && (await api.library.asset(ad.creativeId).catch(() => undefined))
  const sold = item?.productId || item?.product
  return Boolean(sold) && !productNamed(products, sold)
}

/** Companies go through no start steps. Of several brands, nobody knows which one is meant. */
async function brandWebsite() {
  await useBrandsStore.getState().load()
  const [brand, ...others] = useBrandsStore.getState().brands
  if (brand) return others.length === 0 ? brand.link : ''
  const profile = await queryClient.ensureQueryData(brandProfile).catch(() => null)
  return brandLink(profile?.website ?? '')
}

import { advertisedProducts } from '@plivan/contract/advertised-products.ts'
import type { PublishAd } from '@plivan/contract/records/meta-write.ts'
import { itemsOf } from '../../library/stored-item.ts'
import type { MediaFiles } from '../../media/media-files.ts'
import type { Service } from '../../module.ts'
import { demoProducts } from '../../products/demo-products.ts'
import { productsOf } from '../../products/stored-product.ts'
import type { Creative } from '../account/account-change.ts'
import { shownProduct } from '../account/advertised-product.ts'
import { appealOf, type AdOutcome } from '../account/appeal.ts'
import { worthOf } from '../account/meta-world.ts'
import { priceAtLink, priceOf } from '../account/shop-media.ts'

/** The possible results of new ads. One in five fails. */
const LUCK: AdOutcome[] = [
  { cost: 9.8, clicks: 2.9 },
  { cost: 14.5, clicks: 2.3 },
  { cost: 19, clicks: 1.9 },
  { cost: 12.2, clicks: 2.5 },
  { cost: 74, clicks: 2.2 },
]

export const newCreative = (
  { catalogue }: MediaFiles,
  { media, url, posterUrl, headline, text, description, link }: PublishAd,
  { id, pageId }: Pick<Creative, 'id' | 'pageId'>,
): Creative => {
  const film = catalogue.find(({ file }) => url.endsWith(`/${file}`))
  return {
    id,
    media,
    url,
    posterUrl: posterUrl ?? (media === 'image' ? url : null),
    width: film?.width ?? null,
    height: film?.height ?? null,
    headline: headline ?? '',
    text: text ?? '',
    description: description ?? '',
    link,
    pageId,
  }
}

/**
 * Predicts how people respond to an organisation's new ad. The same film always gets the same
 * result.
 */
export function newAppeal(
  { store, media }: Service,
  organizationId: string,
  creative: Creative,
  currency: string,
) {
  const name = creative.url.slice(creative.url.lastIndexOf('/') + 1)
  const sum = Buffer.from(name).reduce((total, byte) => total + byte, 0)
  const luck = LUCK[sum % LUCK.length] ?? { cost: 15, clicks: 2 }
  const priced = productsOf(store, organizationId).filter((product) => product.price !== null)
  const shown = shownProduct(creative, itemsOf(store, organizationId))
  const [product] = advertisedProducts(
    { creative: { product: shown, link: creative.link } },
    priced,
  )
  const price = priceOf(product, currency)
  // A product that costs more than in the catalogue, or more than usual, finds fewer buyers, so a
  // higher price does not improve the return.
  const usualPrice = priceAtLink(demoProducts(media), product?.link ?? '', currency)
  const cost = luck.cost * (price / usualPrice)
  return appealOf({ ...luck, cost }, price, worthOf(1, currency))
}

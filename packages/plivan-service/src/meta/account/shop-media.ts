import { currencyExponent } from '@plivan/contract/currencies.ts'
import type { MediaFiles } from '../../media/media-files.ts'
import type { Creative } from './account-change.ts'
import { SHOP_PAGE, worthOf } from './meta-world.ts'

export const SHOP_SITE = 'https://fernandember.example'
/** The price in dollars for ads that show no single product, or a product without a price. */
const USUAL_PRICE = 45

/** Returns the creative of an ad that shows one of the shop's films or pictures. */
export function creativeOf(media: MediaFiles, file: string, id: string): Creative {
  const entry = media.catalogue.find((candidate) => candidate.file === file)
  if (!entry) throw new Error(`The demo shop has no ${file}`)
  const { title, script, product, poster, width, height } = entry
  return {
    id,
    media: file.endsWith('.mp4') ? 'video' : 'image',
    url: media.addressOf(file),
    posterUrl: media.addressOf(poster ?? file),
    width,
    height,
    headline: title,
    text: script.slice(0, 2).join(' '),
    description: '',
    link: product ? `${SHOP_SITE}/products/${product}` : `${SHOP_SITE}/`,
    pageId: SHOP_PAGE.id,
  }
}

interface Priced {
  link: string | null
  price: number | null
  currency: string | null
}

/** Returns the price of the product that a link leads to. */
export function priceAtLink(products: Priced[], link: string, currency: string) {
  const product = products.find((candidate) => candidate.link === link)
  return priceOf(product, currency)
}

/**
 * Converts a product's price to the currency of an ad account. The result is in hundredths, even
 * for currencies without them, such as yen.
 */
export function priceOf(product: Priced | undefined, currency: string) {
  if (product?.price == null) return worthOf(USUAL_PRICE, currency) * 100
  const own = product.currency ?? currency
  const hundredths = product.price * 10 ** (2 - currencyExponent(own))
  return (hundredths * worthOf(1, currency)) / worthOf(1, own)
}

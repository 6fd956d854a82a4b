import type { Media } from '@plivan/contract/records/variant.ts'
import {
  hasPrice,
  headlineOf,
  NO_TERMS,
  type Offer,
  priceSaidOf,
  termsInWords,
} from '../../orders/offer.ts'
import type { OrderedTake, Wishes } from '../../orders/order.ts'
import { quotesIn } from '../../orders/quotes.ts'
import type { Shop } from '../shop.ts'
import { openRequests, type TicketFile } from '../ticket-file.ts'
import { type Work, workOfPlan } from '../work.ts'
import { askedIn } from './asked-in.ts'

interface Words {
  /** What the operator wants the ad to say. */
  said: readonly string[]
  /** The finished ad that this one repeats. */
  finished: { take: OrderedTake } | undefined
}

/**
 * The price and the offer on an ad. `alone` is the price if the ad should say nothing else, as in
 * "Put the price on it" after "Without words".
 */
export function offerOn(
  { media, product }: Work,
  { said, finished }: Words,
  file: TicketFile,
  shop: Shop,
): { offer: Offer; alone?: string } {
  const { wishes, offer, prices } = askedIn(file, shop)
  const { price = finished?.take.wishes?.price, oldPrice } =
    correctedPrice(product, file, shop) ?? priceSaidOf(prices, product) ?? {}
  // A film ends with its price anyway, and a picture with the words “$15” shows a price already.
  const isShown = media === 'image' && offer.isPriceShown && !said.some(hasPrice)
  const usual = (isShown && shop.product(product)?.price) || undefined
  if (wishes.lines?.length === 0 && usual) return { offer: {}, alone: price ?? usual }
  const isReduced = offer.reduced?.includes(product ?? '') ?? true
  const terms = isReduced || !termsInWords(offer) ? offer : { ...offer, ...NO_TERMS }
  return { offer: { ...terms, price: price ?? usual, oldPrice } }
}

/** The price that the operator corrected in a later note on a result. */
function correctedPrice(product: string | null, file: TicketFile, shop: Shop) {
  const isPriceSaid = openRequests(file).some(({ text }) => hasPrice(text))
  if (isPriceSaid || askedIn(file, shop).prices.length === 0) return undefined
  // The shop may list the product by now, so its name counts too.
  const name = shop.product(product)?.name
  // A change that was planned is among the requests, whose prices are known already.
  const last = file.plans
    .filter(({ change }) => change === null)
    .flatMap(workOfPlan)
    .findLast((work) => work.product === product || (name && work.shown?.name === name))
  const price = last?.changed?.at(-1)?.shown.price ?? last?.order?.takes[0]?.wishes?.price
  return price ? { price, oldPrice: undefined } : undefined
}

/** Whether the chat's last price was given after its last quoted words. */
export const isPriceNewer = ({ requests }: TicketFile) =>
  requests.findLastIndex(({ text }) => hasPrice(text)) >
  requests.findLastIndex(({ text }) => quotesIn(text).length > 0)

/** A rule against words, such as "No captions", leaves the offer that was ordered. */
export function withOfferAllowed(rules: Wishes, offer: Offer, media: Media): Wishes {
  const isPriced = media === 'image' && Boolean(offer.price ?? offer.oldPrice)
  // "Two videos, one with 20% off" must not put the discount on both.
  if (!rules.lines || offer.isForOne || !(isPriced || termsInWords(offer))) return rules
  return { ...rules, lines: media === 'video' ? [headlineOf(offer)] : undefined }
}

import type { Asking } from '../words/about.ts'
import { splitOffName } from '../words/naming/split-off-name.ts'
import { readWords } from '../words/read-words.ts'
import { refusesPrice } from '../words/refusals.ts'
import { textSays } from '../words/sayings.ts'
import { AFTER_ANY_ROUND, type RequestedJobs } from './job.ts'
import { hasPrice, type Offer, type Priced, priceWords, termsInWords, withSaved } from './offer.ts'
import { type Before, SECONDS_MIN, type Wishes } from './order.ts'
import type { Product } from './product-callings.ts'
import { quotesIn } from './quotes.ts'

export interface ReadRequest extends RequestedJobs {
  wishes: Wishes
  offer: Offer
  /** The product that the request is about, if there is only one. */
  about: string | undefined
  /** Products that are wanted together in one ad, although an ad can show only one of them. */
  together: readonly string[]
  /** What the request says about the prices of several products. */
  prices: Priced[]
  /** The words that were not understood. */
  unread: string[]
  /**
   * The part of the request that is clear, whatever the unread words mean. Undefined if they may
   * change the rest, as in "brighter, except the lid".
   */
  sure: string | undefined
}

export type Products = readonly (Product & {
  /** As the shop writes it, such as "$28". */
  price?: string | number | null
})[]

export const readRequest = (written: string, asking: Asking): ReadRequest =>
  readWords(written, asking)

/** Reads the changes that a note asks for on an existing result, including its price. */
export function readNote(
  written: string,
  products: Products,
  before: Before = { seconds: SECONDS_MIN },
) {
  // "It's called Tour Saddle" changes the name that a film shows.
  const { name, note } = before.name ? splitOffName(written) : { note: written }
  // If the result's present words are not known, it is assumed to have those that the note quotes.
  const seen = { ...before, lines: before.lines ?? quotesIn(note) }
  const { isSaid, wishes, offer, unread, sure } = readRequest(note, {
    products,
    earlier: AFTER_ANY_ROUND,
    before: seen,
  })
  const price = priceWords(offer, '')
  const lines = wishes.lines ?? before.lines ?? []
  const priceless = lines.filter((line) => !hasPrice(line))
  const isPriceOff = priceless.length < lines.length && refusesPrice(note)
  const { saved } = offer
  const discounted = saved && withSaved(isPriceOff ? priceless : lines, saved)
  return {
    isSaid,
    sure,
    wishes: {
      ...wishes,
      ...(name && { name }),
      ...(price && { price }),
      ...(isPriceOff && { lines: priceless }),
      ...(discounted && { lines: discounted }),
    },
    // An offer's terms count as unread, because the operator could not check their wording before
    // the change.
    unread: [
      ...unread,
      textSays('forSale', note) ? '' : termsInWords({ ...offer, saved: undefined }),
    ].filter(Boolean),
    isPriceShown: offer.isPriceShown,
    /** A discount that no line mentions yet. */
    newDiscount: discounted ? undefined : saved,
  }
}

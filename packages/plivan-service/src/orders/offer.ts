import { isSameMoney, sumsIn } from '@plivan/contract/money.ts'
import { STRUCK } from '../films/film-job.ts'
import { containsWords } from '../reading/same-words.ts'
import { amountIn } from '../words/one-price.ts'
import { textBegins, textSays, wordsSaying } from '../words/sayings.ts'
import { means, sensesIn } from '../words/senses.ts'
import { NOT_LISTED } from './product-callings.ts'

/** The terms of an offer, apart from the price. */
interface Terms {
  /** Such as "30% off". */
  saved?: string | undefined
  /** Such as "Order by Friday". */
  until?: string | undefined
  /** Such as "3 for £10". */
  deal?: string | undefined
  /** Such as "Only 5 left". */
  left?: string | undefined
}

/** A product's current price, and the reason for it. */
export interface Offer extends Terms {
  occasion?: string | undefined
  /** The products that these terms are for. Undefined for all that the chat orders. */
  reduced?: readonly string[] | undefined
  /** Set if only one of several ads mentions the offer. */
  isForOne?: true | undefined
  price?: string | undefined
  oldPrice?: string | undefined
  /** Set if the request wants the product's own price shown, as in "with the price". */
  isPriceShown?: true | undefined
}

/**
 * What a request says about the price of one product, or of all products if `about` is undefined.
 * A product that the shop does not list is `NOT_LISTED`.
 */
export interface Priced extends Pick<Offer, 'price' | 'oldPrice'> {
  about: string | undefined
}

/**
 * The latest price that was given for a product. "The lamp costs $99" does not apply to the mug.
 */
export function priceSaidOf(prices: readonly Priced[], product: string | null | undefined) {
  const slug = product === null ? NOT_LISTED : product
  return prices.findLast(({ about }) => about === undefined || about === slug)
}

/** "From $20 to $40" is a price range, and not an old price to strike through. */
export const isRising = ({ oldPrice, price }: Pick<Offer, 'price' | 'oldPrice'>) =>
  amountIn(oldPrice) < amountIn(price)

/** Adds a price to those given before. "It was $120" keeps the current price. */
export const withPrice = (
  prices: readonly Priced[],
  { about, price, oldPrice }: Priced,
): Priced[] => {
  const said = {
    ...priceSaidOf(prices, about),
    ...(price && { price }),
    ...(oldPrice && { oldPrice }),
    about,
  }
  return [...prices, isRising(said) ? { ...said, oldPrice: undefined } : said]
}

/** Such as "30% off until Sunday" or "3 for £10, order by Friday". */
export const termsInWords = ({ saved, deal, left, until }: Terms) =>
  [saved, deal, until, left]
    .filter(Boolean)
    .join(', ')
    .replace(/, (?=(?:until|till|this|in) )/i, ' ')

/** Whether an offer has terms or takes them back: "no discount" makes `saved` undefined. */
export const changesTerms = (offer: Offer) => 'saved' in offer || termsInWords(offer) !== ''

export const NO_TERMS: Terms = {
  saved: undefined,
  until: undefined,
  deal: undefined,
  left: undefined,
}

/** Such as "Black Friday: 30% off until Sunday" or "Sale this weekend". */
export function headlineOf(offer: Offer) {
  const terms = termsInWords(offer)
  // "This weekend" or "Saturday" alone names no offer, so "sale" is put before it.
  const isDay = terms !== '' && !textBegins('lasts', terms) && !terms.endsWith(' only')
  const isSale = terms === offer.until && isDay
  return [offer.occasion, isSale ? `sale ${terms}` : terms]
    .filter(Boolean)
    .join(': ')
    .replace(/^./u, (first) => first.toUpperCase())
}

const savedIn = (line: string) => wordsSaying('saved', line).filter(({ is }) => is === 'percent')

/**
 * The parts of an offer that the lines do not mention yet. “Happy Valentine’s Day” names the
 * occasion.
 */
export function offerMissingIn(
  lines: readonly string[],
  { occasion, saved, ...terms }: Offer,
): Offer {
  const said = lines.join('. ')
  const unsaid = (words?: string) => (words && containsWords(words, said) ? undefined : words)
  const isSaved = savedIn(said).some(({ value }) => `${value}% off` === saved)
  const senses = sensesIn(said, [])
  const isNamed = senses.some((sense) => sense.means.occasion === occasion)
  // “Only until Sunday” already says when the sale ends.
  const isDated =
    senses.some((sense) => means(sense, 'until')) &&
    sensesIn(terms.until ?? '', []).some(
      (sense) => means(sense, 'weekday') && containsWords(sense.plain, said),
    )
  return {
    occasion: isNamed ? undefined : occasion,
    saved: isSaved ? undefined : saved,
    deal: unsaid(terms.deal),
    left: unsaid(terms.left),
    until: isDated ? undefined : unsaid(terms.until),
  }
}

/** The lines with their discount replaced, or undefined if none of them names a discount. */
export function withSaved(lines: readonly string[], saved: string) {
  const percent = saved.replace(' off', '')
  const changed = lines.map((line) =>
    savedIn(line).reduceRight(
      (rest, { from, to }) => rest.slice(0, from) + percent + rest.slice(to),
      line,
    ),
  )
  return lines.some((line) => savedIn(line).length > 0) ? changed : undefined
}

export const advertises = (line: string) => textSays('offers', line)

/**
 * The prices in a text. "Free shipping over $50", "Save $10", "3 for £15" and "Was $45" contain
 * none.
 */
export function pricesIn(text: string) {
  const others = [...wordsSaying('saved', text), ...wordsSaying('otherSum', text)]
  return sumsIn(text).filter(({ at }) => others.every(({ from }) => from !== at))
}

export const hasPrice = (text: string) => pricesIn(text).length > 0

/**
 * Returns where a text names a price. "from $25", and a price with the old one struck out before it,
 * are found as a whole.
 */
const placesOf = (price: string, text: string) =>
  pricesIn(text).flatMap(({ at, written }) => {
    const to = at + written.length
    const from = to - price.length
    if (from < at && text.endsWith(price, to)) return { from, to }
    return isSameMoney(written, price) ? { from: at, to } : []
  })

export const namesPrice = (text: string, price = '') => placesOf(price, text).length > 0

/** Replaces an old price. An empty new price removes it where the text makes sense without one. */
export function withNewPrice(text: string, before: string, price: string) {
  // "$22 → $18" stays when the price becomes $18 too.
  if (namesPrice(text, price)) return text
  return placesOf(before, text).reduceRight((told, { from, to }) => {
    const [start, end] = [told.slice(0, from), told.slice(to)]
    if (price) return start + price + end
    // "Blue mug, $28" can do without its price, but "Only $28" cannot.
    return /(?:^|, )$/.test(start) ? start.slice(0, -2) + end : told
  }, text)
}

const struck = (text: string) => text.replace(/./gu, (letter) => letter + STRUCK)

/** The old price struck through, then the current one. Empty if the current price is not known. */
export function priceWords({ price, oldPrice }: Offer, usual: string) {
  const now = price ?? (isSameMoney(usual, oldPrice) ? '' : usual)
  return now && oldPrice ? `${struck(oldPrice)} ${now}` : now
}

/** Removes struck-through prices, which must not become part of a result's name. */
export const withoutStruck = (text: string) =>
  text.replace(new RegExp(`(?:.${STRUCK})+\\s*`, 'gu'), '').trim()

import { amountOf, isSameMoney, sumsIn } from '@plivan/contract/money.ts'
import { says } from '@plivan/contract/word-patterns.ts'
import { STRUCK } from '../films/film-job.ts'
import { stands } from '../reading/same-words.ts'
import { occasionIn } from '../words/find-words.ts'

/** What an ad says of an offer beside its price. */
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

/** What a product costs now, and why. */
export interface Offer extends Terms {
  occasion?: string | undefined
  /** Whether only one of several tells of it. */
  isForOne?: true | undefined
  price?: string | undefined
  oldPrice?: string | undefined
  /** "With the price" wants the one that the product has. */
  isPriceShown?: true | undefined
}

/** What a request says of the price of one product, or of all of them. */
export interface Priced extends Pick<Offer, 'price' | 'oldPrice'> {
  about: string | undefined
}

/** "The lamp costs $99" says nothing of the mug. */
export const priceSaidOf = (prices: readonly Priced[], product: string | null | undefined) =>
  prices.findLast(({ about }) => about === undefined || about === product)

/** Nobody strikes a lower price through: "from $20 to $40" tells what all of them cost. */
const isRising = ({ oldPrice, price }: Pick<Offer, 'price' | 'oldPrice'>) => {
  const [from = 0, to = 0] = [oldPrice, price].map((sum = '') =>
    amountOf(sumsIn(sum)[0]?.sum ?? ''),
  )
  return from < to
}

/** "It was $120" keeps the price that was said before. */
export const withPrice = (
  prices: readonly Priced[],
  { price, oldPrice }: Offer,
  about: string | undefined,
): Priced[] => {
  const said = {
    ...priceSaidOf(prices, about),
    ...(price && { price }),
    ...(oldPrice && { oldPrice }),
    about,
  }
  return [...prices, isRising(said) ? { ...said, oldPrice: undefined } : said]
}

/** "30% off until Sunday", "3 for £10, order by Friday" */
export const termsInWords = ({ saved, deal, left, until }: Terms) =>
  [saved, deal, until, left]
    .filter(Boolean)
    .join(', ')
    .replace(/, (?=(?:until|till|this|in) )/i, ' ')

/** Days that tell of no offer themselves, such as "this weekend" */
const ONLY_DAYS = /^(?!(?:until|till|only|just|in|order|ends|sale|offer|on offer)\b|.* only$)/i

/** "Black Friday: 30% off until Sunday", "Sale this weekend" */
export function headlineOf(offer: Offer) {
  const terms = termsInWords(offer)
  const isSale = terms === offer.until && ONLY_DAYS.test(terms)
  return [offer.occasion, isSale ? `sale ${terms}` : terms]
    .filter(Boolean)
    .join(': ')
    .replace(/^./u, (first) => first.toUpperCase())
}

/** The discount that stands in some lines. "100% cotton" is none. */
const SAVED_IN_LINE =
  /\d{1,2}(?:[.,]\d)?(?=\s?%\s?(?:off|discount|less|cheaper|reduction)\b)|(?<=\bsave )\d{1,2}(?:[.,]\d)?(?=\s?%)/gi

/** What some lines do not tell yet: “Happy Valentine’s Day” names the day. */
export function offerBeside(lines: readonly string[], { occasion, saved, ...terms }: Offer): Offer {
  const said = lines.join('. ')
  const unsaid = (words?: string) => (words && stands(words, said) ? undefined : words)
  const isSaved = said.match(SAVED_IN_LINE)?.some((percent) => `${percent}% off` === saved)
  return {
    occasion: occasionIn(said) === occasion ? undefined : occasion,
    saved: isSaved ? undefined : saved,
    deal: unsaid(terms.deal),
    left: unsaid(terms.left),
    until: unsaid(terms.until),
  }
}

/** The lines with another discount, or undefined where none of them names any. */
export function withSaved(lines: readonly string[], saved: string) {
  if (lines.every((line) => line.search(SAVED_IN_LINE) < 0)) return undefined
  return lines.map((line) => line.replace(SAVED_IN_LINE, saved.replace('% off', '')))
}

/** "24-hour sale" and "Free shipping" are to be read, whereas "Cosy kitchen" is to be seen. */
export const ADVERTISES = says(
  String.raw`sales?, offers?, deals?, discounts?, free, save, \d+%? off`,
)

const struck = (text: string) => text.replace(/./gu, (letter) => letter + STRUCK)

/** The old price struck through, and the one that counts. Without that one, no price stands there. */
export function priceWords({ price, oldPrice }: Offer, usual: string) {
  const now = price ?? (isSameMoney(usual, oldPrice) ? '' : usual)
  return now && oldPrice ? `${struck(oldPrice)} ${now}` : now
}

/** Results are not named after a price that no longer counts. */
export const withoutStruck = (text: string) =>
  text.replace(new RegExp(`(?:.${STRUCK})+\\s*`, 'gu'), '').trim()

import { STRUCK } from '../films/film-job.ts'
import { anyOf, firstNamed, says } from '../word-patterns.ts'
import { withoutQuotes } from './quotes.ts'

/** "$1,200.50", whole */
const PRICE = String.raw`([$€£¥₪]\s?\d(?:[\d.,]*\d)?)(?![\d.,]*\d)`
const IS_STRUCK = '(?:is |should be )?(?:struck|crossed|strike)'
const OLD_PRICE = [
  `${PRICE} ${IS_STRUCK}`,
  String.raw`\b${anyOf('was, instead of, old price, before, down from, strike through, cross out')}(?: the price)?:? ${PRICE}`,
].map((pattern) => new RegExp(pattern, 'i'))
const NEW_PRICE = new RegExp(
  String.raw`\b${anyOf('price(?: tag)?(?: of| is)?, costs?, now, only, just, at, for, to')}:? (?:only |just )?${PRICE}(?! ${IS_STRUCK})`,
  'i',
)
const SAVED = [
  /\b(\d{1,2})\s?%\s(?:off|discount|less|cheaper|reduction)/i, // "30% off"
  /\bsave (\d{1,2})\s?%/i,
]

const OCCASION = says(
  "Black Friday, Cyber Monday, Christmas, Valentine['’]s Day, Mother['’]s Day, Father['’]s Day, Halloween, Easter, New Year, (?:summer|winter|spring|autumn) sale",
)

/** What a product costs now, and why. */
export interface Offer {
  occasion?: string | undefined
  /** Such as "30% off". */
  saved?: string | undefined
  price?: string | undefined
  oldPrice?: string | undefined
}

export function readOffer(request: string): Offer {
  const text = withoutQuotes(request)
  const percent = firstNamed(SAVED, text)
  const occasion = OCCASION.exec(text)?.[0].replace("'", '’')
  return {
    occasion: occasion && occasion.charAt(0).toUpperCase() + occasion.slice(1),
    saved: percent && `${percent}% off`,
    price: NEW_PRICE.exec(text)?.[1],
    oldPrice: firstNamed(OLD_PRICE, text),
  }
}

/** "Black Friday: 30% off" */
export const headlineOf = ({ occasion, saved }: Offer) =>
  [occasion, saved].filter(Boolean).join(': ')

const struck = (text: string) => text.replace(/./gu, (letter) => letter + STRUCK)

/** The old price struck through, and the one that counts. */
export const priceWords = ({ price, oldPrice }: Offer, usual: string) =>
  [oldPrice && struck(oldPrice), price ?? (usual === oldPrice ? '' : usual)]
    .filter(Boolean)
    .join(' ')

/** Results are not named after a price that no longer counts. */
export const withoutStruck = (text: string) =>
  text.replace(new RegExp(`(?:.${STRUCK})+\\s*`, 'gu'), '').trim()

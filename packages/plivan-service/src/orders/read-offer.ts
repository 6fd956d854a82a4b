import { amountOf, asWritten, isSameMoney, MONEY_SIGN, sumsIn } from '@plivan/contract/money.ts'
import { plainWords } from '@plivan/contract/plain-words.ts'
import { anyPhrase, type Taken, wordsOf } from '@plivan/contract/reading/sentence.ts'
import { anyOf, says } from '@plivan/contract/word-patterns.ts'
import { STRUCK } from '../films/film-job.ts'
import { MEDIA } from './job-marks.ts'
import { asksForPrice, refusesPrice } from './limits.ts'
import { type Terms, termsInWords } from './offer-terms.ts'
import {
  BEFORE_PRICE,
  DEAL,
  LEAST_PRICE,
  OR_DEAL,
  OTHER_SUMS,
  PRICE,
  RANGE,
  THEN_LESS,
} from './price-marks.ts'
import { openRequest, quotesIn, type Request } from './quotes.ts'
import { stands } from './read-lines.ts'
import { NO, NOT_REFUSED } from './without.ts'

const IS_STRUCK = '(?:is |should be )?(?:struck|crossed|strike)(?: through| out)?'
const OLD_PRICES = [
  `(?:the )?(?:price )?${PRICE} ${IS_STRUCK}`,
  String.raw`\bfrom ${PRICE}(?= (?:down )?to )`,
  String.raw`${PRICE} (?:before|normally|usually)(?=$|[,.;!?]| (?:now|but|and)\b)`,
  `${PRICE}(?=${THEN_LESS})`,
  // "Regular price $35, now $28"
  String.raw`\b(?:(?:normal|regular|usual|full|retail) price|rrp)(?: is| was)?:? ${PRICE}(?=.*${MONEY_SIGN}\d)`,
  String.raw`\b(?:old|original) price(?: is| was)?:? ${PRICE}`,
  String.raw`\b${anyOf('before,? (?:it|they) (?:was|were), was, (?<!\\bwe )were, used to (?:be|cost), instead of, before, normally, usually, down from, strike through, cross out')}(?: the price)?:? ${PRICE}`,
].map((pattern) => new RegExp(pattern, 'u'))
/** "$18, not $22", "change $22 to $18" and "it says $22 but it's $18" correct a price that never was one. */
const WRONG_PRICE = new RegExp(
  String.raw`\bnot(?: the price)?:? ${PRICE}|(?<=\bchange (?:the (?:price )?)?)${PRICE}(?= to ${MONEY_SIGN}\d)|${PRICE}(?= is (?:wrong|old|outdated|not right)\b)|\b(?:says?|shows?) ${PRICE}(?=,? (?:(?:but|and|when) )?(?:it|its|it's|that|the price|should)\b[^.;!?]*${MONEY_SIGN}\d)`,
  'u',
)
const NEW_PRICES = [
  `${PRICE} instead\\b(?! of)`,
  String.raw`\b(?:the |with the |at the )?price(?: tag)?(?: (?:is|was) (?:wrong|old|outdated|incorrect|not (?:right|correct)))?(?:[,:.]|,? (?:it|of|is|it's|should|must|say|be|to|now|went|goes|has|changed|gone|up|down))* ${PRICE}`,
  String.raw`\b(?:it |that )?(?:now |only |just )?(?<!${DEAL}(?:for )?)${anyOf(`costs?, sells for, now, only, just, at, for, to, (?<!\\b(?:budget|shipping|delivery) )is, (?<=¦ )are, it's, they're, must be, should be, make it, put, add, write, show, today, this week`)}:? (?:now |only |just )?${PRICE}(?: now)?`,
  // "Its $18 and new", but not "its $5 discount"
  String.raw`\bits ${PRICE}(?! (?!(?:now|this|and|but|not|price)\b)\p{L})`,
  // "A picture of the mug, $18", "Mug pic $18", "One video, $30 instead of $40"
  String.raw`(?<=^|[.,;:?!(–-] ?|¦ |\bsays? |${MEDIA.source} )${PRICE}(?=\s*(?:$|[,.;!?)¦]|(?:until|till|this|today|only|now)\b))`,
  // "A video for my lavender soap $9"
  String.raw`(?<=\b(?:of|for) (?:my|our)(?: (?!${anyOf('over, under, than, above, below, from, worth, budget')}\b)[\p{L}'’-]+){1,4} )${PRICE}(?=\s*(?:$|[,.;!?]))`,
].map((pattern) => new RegExp(`${pattern}(?! ${IS_STRUCK})`, 'u'))
/** "Gel nails €35 new customers only" and "for my $20 candle", but not "its $5 saucer" */
const ANY_PRICE = [
  String.raw`(?<!\b${anyOf('an?, the, its?, my, our, with, and, by')} )${PRICE}`,
  String.raw`(?<=\b(?:of|for) (?:my|our|the|this|these) )${PRICE}`,
  String.raw`(?<=\b(?:with|and) )${PRICE}(?=$|[,.;!?]| on\b)`,
].map((pattern) => new RegExp(pattern, 'u'))
/** Nobody strikes a lower price through: "from $20 to $40" tells what all of them cost. */
const isRising = ([low, high]: readonly (string | undefined)[]) => {
  const [from = 0, to = 0] = [low, high].map((price = '') => amountOf(sumsIn(price)[0]?.sum ?? ''))
  return from < to
}
const hasOneSum = (said: string) => new Set(said.match(new RegExp(PRICE, 'gu'))).size === 1

/** "Write the price" asks for no words, unlike "write that it is new". */
const WRITE_PRICE = new RegExp(
  String.raw`\b(?:write|mention)(?=(?: (?:also|the|its|my|our|new))* price\b(?! (?:tag|list|before))| what (?:it|they) costs?\b)${NOT_REFUSED}`,
)
const SAVED =
  /(?<![\d.,])(\d{1,2}(?:[.,]\d)?)%\s(?:off|discount|less|cheaper|reduction)\b|\bsave (\d{1,2}(?:[.,]\d)?)%|\b(?:make|change) (?:it|that) (?:to )?(\d{1,2})%(?=(?: (?:instead|please|pls|now))*\W*$)/
const NOT_SAVED = new RegExp(`${NO} (?:${SAVED.source})`)
/** "Two videos, one with 20% off" */
const SAVED_ON_ONE =
  /(?<!\b(?:each|every) )\b1 (?:of (?:them|these|those) )?(?:should )?(?:with|for|about|says?|saying|has|have)(?: \w+){0,2} \d[\d.,]*%/

const OCCASIONS = [
  'Black Friday',
  'Cyber Monday',
  'Christmas',
  'Valentine’s Day',
  'Mother’s Day',
  'Father’s Day',
  'Halloween',
  'Easter',
  'New Year',
  'January sale',
  'Summer sale',
  'Winter sale',
  'Spring sale',
  'Autumn sale',
]
/** How people write them in a hurry. */
const SPELLED: Readonly<Record<string, string>> = {
  "valentine's": 'Valentine’s Day',
  valentines: 'Valentine’s Day',
  'valentines day': 'Valentine’s Day',
  'mothers day': 'Mother’s Day',
  'fathers day': 'Father’s Day',
  xmas: 'Christmas',
}
/** A Christmas tree is a thing. */
export const OCCASION = new RegExp(
  `${anyPhrase([...OCCASIONS, ...Object.keys(SPELLED)]).source}(?! tree)`,
  'u',
)

/** "For Easter" and "about Easter", with the day. */
export const FOR_OCCASION = new RegExp(
  String.raw`\b(?:for|about) (?:(?:the|my|our) )?(${OCCASION.source})`,
  'gu',
)

export const occasionOf = (words: string) =>
  SPELLED[words] ?? OCCASIONS.find((each) => plainWords(each) === words)

/** Only words that no other one is like: "easier" is not "Easter". */
export const OFFER_WORDS = wordsOf('christmas halloween discount')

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

/** As a name stands in a text that is read without it. */
const NAMELESS = String.raw`(?:(?:the|my|our) )?q+(?: q+)*`
const LEADS_TO_PRICE = String.raw`(?:[\s,:;(=–-]|\b(?:is|are|at|for|to|down|now|only|just|costs?|sells|it|it's|with|the|that|which|price|of)\b)*`
/** "Olive oil: only €14 instead of €16", but neither "€14 off" nor "€14 shipping". */
const PRICE_BEHIND = new RegExp(
  [
    // "The lamp, the vase and the mug are $20"
    `^(?:(?:, ${NAMELESS})*,? and ${NAMELESS})?`,
    String.raw`${LEADS_TO_PRICE}(?:(?:was|from) ${PRICE}(?: and)?${LEADS_TO_PRICE})?${PRICE}`,
    String.raw`(?=\s*(?:$|[,.;!?()]|(?:and|each|until|till|this|today|only|now|with|without|instead|not|was|before)\b))`,
    String.raw`(?:[ ,(]*(?:instead of|not|was|before) ${PRICE})?`,
  ].join(''),
  'u',
)

/** "The mug for $20 and the lamp for $118" tells each its own price. One behind the last may be for all. */
export function pricesOfEach(
  said: string,
  named: readonly { product?: string | undefined; from: number; to: number }[],
  text: string,
): Priced[] {
  const end = named.at(-1)?.from ?? 0
  const told = named.flatMap(({ product: about, from, to }, at) => {
    const [words = '', was, price, before = was] = PRICE_BEHIND.exec(said.slice(to)) ?? []
    // "2 mugs for $30" tells no price of one.
    if (!about || !price || /\b(?:[2-9]|\d\d) $/.test(said.slice(0, from))) return []
    const isOwn =
      to + words.length < end || named.findIndex(({ product }) => product === about) < at
    const oldPrice = before && asWritten(before, text)
    return { priced: { about, price: asWritten(price, text), oldPrice }, isOwn }
  })
  return told.some(({ isOwn }) => isOwn) ? told.map(({ priced }) => priced) : []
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
  return [
    ...prices,
    isRising([said.oldPrice, said.price]) ? { ...said, oldPrice: undefined } : said,
  ]
}

export const readOffer = (text: string) => takeOffer(openRequest(text), text)

/** Takes what a request says of the price. The `text` tells how somebody wrote it. */
export function takeOffer(request: Request, text: string): Offer {
  const isForOne = SAVED_ON_ONE.test(request.said) || undefined
  const occasion = request.take(OCCASION)?.words
  const isUnsaved = request.take(NOT_SAVED) !== undefined
  const percent = request.take(SAVED)?.groups.find(Boolean)
  // "New Year: 30% off" says that there is a New Year sale.
  if (percent) request.take(/(?<=¦(?:'s)? )sale\b/u)
  const isWritten = request.take(WRITE_PRICE) !== undefined
  const { price, oldPrice } = takePrices(request, text)
  return {
    ...(occasion && { occasion: occasionOf(occasion) }),
    ...(isUnsaved && { saved: undefined, until: undefined }),
    ...(percent && { saved: `${percent}% off`, isForOne }),
    ...(price && { price }),
    ...(oldPrice && { oldPrice }),
    ...(!price &&
      !oldPrice &&
      ((isWritten && !refusesPrice(text)) || asksForPrice(text)) &&
      !quotesPrice(text) && { isPriceShown: true }),
  }
}

/** "$28 a month" is paid again and again. */
const AGAIN = / (?:(?:an?|per) (?:week|month|quarter|year)|monthly)\b/

/** Takes what the thing costs now, and what it did before. All other sums stay. */
function takePrices(request: Request, text: string): Pick<Offer, 'price' | 'oldPrice'> {
  const firstOf = (patterns: readonly RegExp[]) => {
    for (const pattern of patterns) {
      const taken = request.take(pattern)
      if (taken) return taken
    }
    return undefined
  }
  const sumOf = (taken?: Taken) => taken?.groups[0] && asWritten(taken.groups[0], text)
  request.take(OR_DEAL)
  // "20% off from $50" is for whoever buys more.
  const least = SAVED.test(request.said) ? undefined : request.take(LEAST_PRICE)
  const wrong = request.take(WRONG_PRICE)
  const ranges = request.takeAll(RANGE)
  for (const range of ranges) if (!isRising(range.groups)) request.putBack(range)
  const others = OTHER_SUMS.flatMap((pattern) => request.takeAll(pattern))
  const oldPrice = sumOf(firstOf(OLD_PRICES))
  const found = firstOf(NEW_PRICES) ?? (hasOneSum(request.rest()) ? firstOf(ANY_PRICE) : undefined)
  // "Knives from £85, sharpening is £10", but not "Prices from £12, the mug is £9"
  const isNamed = /\bq+ $/.test(request.said.slice(0, found?.from))
  const isOfOther = found && least && !isNamed && isRising([sumOf(found), sumOf(least)])
  if (isOfOther) request.putBack(found)
  const [again = ''] = AGAIN.exec(found?.words ?? '') ?? []
  const sum = isOfOther ? undefined : sumOf(found)
  const price = sum && sum + again
  if (price ?? least) request.take(BEFORE_PRICE)
  for (const taken of [...others.toReversed(), ...ranges.filter(({ groups }) => isRising(groups))])
    request.putBack(taken)
  if (wrong && !price) request.putBack(wrong)
  if (least && price) request.putBack(least)
  const from = least && `from ${sumOf(least)}`
  return { price: price ?? from, oldPrice: isRising([oldPrice, price]) ? undefined : oldPrice }
}

/** With the price “$15” somebody wants that one. “Free shipping over $50” is none. */
const quotesPrice = (text: string) => quotesIn(text).some((words) => readOffer(words).price)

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
  const [day = ''] = OCCASION.exec(plainWords(said)) ?? []
  const unsaid = (words?: string) => (words && stands(words, said) ? undefined : words)
  const isSaved = said.match(SAVED_IN_LINE)?.some((percent) => `${percent}% off` === saved)
  return {
    occasion: occasionOf(day) === occasion ? undefined : occasion,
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

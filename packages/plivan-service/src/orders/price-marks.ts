import { MONEY_SIGN } from '@plivan/contract/money.ts'
import { anyOf } from '@plivan/contract/word-patterns.ts'
import { MEDIA } from './job-marks.ts'

export const PIECE = anyOf(
  'piece, item, bag, box, jar, bottle, bar, pack, tin, can, pair, set, loaf, cup, slice',
)
export const SIZE = String.raw`\d[\d.,]* ?(?:[mc]?l|k?g|oz|lbs?|(?:kilo)?grams?|kilos?|(?:milli)?lit(?:er|re)s?|pounds?)\b`
/** "A tub", "per person", "the jar", "for a 100g tin", "for 250 ml" and "for the pair", but not "$18 a bit slower" */
const UNIT = [
  'each|apiece|pp|monthly|or (?:best|nearest) offer|(?:after|with) (?:the )?discount',
  String.raw`(?:(?:an?|per|the)|for an?) ${PIECE} of \d+`,
  `(?:an?|per|the) ${PIECE}`,
  String.raw`(?:an?|per) (?!day\b|${MEDIA.source})\p{L}+(?=$|[^\p{L}\d ]| [^\p{L}\d]| ${anyOf('and, but, or, with, in, on, at, from, until, this, now, please, pls')}\b)`,
  String.raw`for (?:(?:an?|1|the|this) )?(?:${SIZE}(?: ${PIECE})?|${PIECE}|it|whole(?: \p{L}+)?)`,
].join('|')
/** "$1,200.50", whole. "$16 a bag" is a price as well, and "$10 a day" a budget. */
export const PRICE = String.raw`(${MONEY_SIGN}\d(?:[\d.,]*\d)?)(?![\d.,]*\d)(?: (?:${UNIT})(?![\p{L}\d]))?`

const ANY_SUM = String.raw`${MONEY_SIGN}?\d[\d.,]*`
export const ON_SALE = String.raw`\b(?:on (?:sale|offer)|reduced|marked down)(?: now| only| just)* (?:for|at|to) `
/** Behind an old price: "58 but on sale for 45", "£20, reduced to £15", "72, but 59 till Friday" */
export const THEN_LESS = String.raw`,? (?:(?:but|and|now|only|just|it['’]?s|they['’]?re) )*(?:${ON_SALE}|(?<=\bbut )(?=${ANY_SUM} (?:until|till|this|¦)))(?=${ANY_SUM})`

/** "The mug, 2 for €50" tells no price of one, but "A dinner for 2 for €50" and "iPhone 15 for €800" do. */
export const BEFORE_DEAL = String.raw`(?:^|[(¦] ?|(?<!\bno)[.,;:!?–-] |\b(?:buy|any|or|and|but|the|get|have|with|says?|is|are|offer|at|it's|its|they're|that's|also|now|do|add|put|\w+days?) )`
export const DEAL = String.raw`${BEFORE_DEAL}(?:[2-9]|\d\d) (?:¦+ )?`

const NO_PRICE_OF_IT = anyOf('shipping, delivery, postage, budget')
/** "They're", "asking" and "50 ml for" tell no more than the price behind them. */
export const BEFORE_PRICE = new RegExp(
  String.raw`\b(?:they're|1's|asking|on (?:sale|offer)|reduced|charge|runs|priced|tickets?(?: (?:is|are))?|${PIECE} of \d+|${SIZE})(?= ?¦)`,
  'u',
)

/** "From $45" and "prices start at $45", but neither "free shipping from $45" nor "from $76 to $59" */
export const LEAST_PRICE = new RegExp(
  String.raw`(?<!\b${anyOf('free, off, shipping, delivery, orders?, purchases?, down, reduced, went, changed, price')}\b[^,.;:!?]{0,99})\b(?:from|start(?:s|ing)? (?:at|from)) (?:only |just )?${PRICE}(?! (?:down )?to | ?[-–] ?${MONEY_SIGN})`,
  'u',
)

/** "$5.50 each or 3 for $15" and "$24 for a set of 4 or $7 each" leave nothing to choose. */
export const OR_DEAL = new RegExp(
  String.raw`\bor (?=(?:[2-9]|\d\d) for (?:only |just )?(?:${PRICE}|\d)|${MONEY_SIGN}\d[\d.,]* each\b|¦)`,
  'u',
)

/** "$20-$40" and "from $20 to $40", but not "the price went from $20 to $25". With less at its end it is an offer. */
export const RANGE = new RegExp(
  String.raw`(?<!\b(?:price|go(?:es|ne)?|went|chang\w+|rais\w+)\b[^,.;:!?]{0,99})(?:\bfrom )?${PRICE} ?(?:-|–|to) ?${PRICE}`,
  'u',
)

/** Sums that are no price of what is shown. */
export const OTHER_SUMS = [
  // "£12, or £2.80 a slice"
  String.raw`(?:(?<=${MONEY_SIGN}.*)|(?=${MONEY_SIGN}.*${MONEY_SIGN}))${PRICE}(?<=\b(?:slice|scoop|sample|taster))`,
  // "3 for €50" and "3 pairs for €50", but not "2 hours for €50"
  String.raw`${DEAL}(?:(?!${anyOf('minute, hour, day, week, month, session, class, lesson, people, person')})\p{L}+s )?for (?:only |just )?${PRICE}`,
  // "From $45", "between $20 and $40", "up to $40", but "from $76 to $59" and "down from $76" tell a new price
  String.raw`\b(?:(?<!\b(?:down|reduced|went|changed) )from|over|under|above|below|than|(?<!\b(?:went|gone|goes|price) )up to|between|start(?:s|ing)? at|at least|worth) (?:only |just )?${PRICE}(?! (?:down )?to )(?: and ${PRICE})?`,
  // "Shipping is $5", "a budget of $50", "I spent $200", "I only have $20", "a video for $20"
  String.raw`\b(?:${NO_PRICE_OF_IT}|spen[dt]|donat\w+|raised?(?! (?:it|them|the|to)\b)|plus|save|move|(?:discount|voucher|coupon)(?: code)? of)\b[^,.;:!?¦]*?${PRICE}`,
  String.raw`(?:\b(?:i|we) (?:only |just )?(?:have|pay)|\bto pay|${MEDIA.source} for) (?:only |just )?${PRICE}(?! (?!(?:for|to)\b)\p{L})`,
  // "$5 shipping", "$10 off", "$10 a day", "$20 for a video"
  String.raw`${PRICE} (?:(?:in|for|towards?) )?(?:${NO_PRICE_OF_IT}|off|discount|less|cheaper|back|a day|per day|(?<=for )(?:an?|the|this|1) ${MEDIA.source})\b`,
].map((pattern) => new RegExp(pattern, 'u'))

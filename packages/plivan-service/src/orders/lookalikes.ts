import { sumsIn } from '@plivan/contract/money.ts'
import { MONTH } from '@plivan/contract/plain-words.ts'
import { anyOf } from '@plivan/contract/word-patterns.ts'

/** "020 7946 0018", "+45 12 34 56 78", "(030) 123456" */
export const PHONE_NUMBER =
  /(?<![\p{L}\p{N}.,:/\p{Sc}-]|\p{Sc} )(?:\+ ?)?\(?\d(?:[ \u00a0\u202f()./-]{0,2}\d){6,14}(?![\p{L}\p{N}%]|[.,:]\d| ?(?:s|secs?|seconds?|min|px|m?m|cm|m?l|k?g)\b)/gu
/** "20 sek" and "20 segundos" are seconds, and "price 20 sek" is money in Sweden. */
const SECONDS =
  /(?<!\b(?:price|costs?|for|now|only|was|from|of)(?: (?:is|of|now|only|just))*:? )\b([1-6]?\d) ?(?:[Ss]ek(?:und\w*)?|[Ss]eg(?:undos?)?)\b/g

/** "Cut it down to 10" means a film, and seconds. So does "Too long, make it 15". */
const CUT_TO =
  /\b(?:(?:cut|trim|shorten) (?:it|this|that|the (?:video|film|clip|reel))(?: down)? to|(?:make (?:it|them)|go with)(?<=\btoo (?:long|short)\b.*)) (?:[5-9]|[1-5]\d)(?=\s*(?:$|[.,!?;]|(?:please|pls|instead|and|but)\b))/gi

/** "20 is too short, 30 would be better" */
const TOO_SHORT = /\b\d{1,2}(?= (?:is|was|seems) (?:\w+ )?too (?:long|short)\b)/gi
const BETTER = /\b(?:[5-9]|[1-5]\d)(?= (?:would|will|might|is)\b)(?<=\btoo (?:long|short)\b.*)/gi

const FILM = anyOf(
  'videos?, vids?, clips?, reels?, films?, ads?, adverts?, versions?, stor(?:y|ies), spots?, teasers?, promos?, trailers?, cuts?, edits?, tiktoks?',
)
/** Behind a number of years or minutes: " denim jacket", but neither " long" nor " funny video" */
const THING_NEXT = String.raw`(?= \p{L})(?! (?:${anyOf('one, ones, 1, long, please, pls, with, without, for, of, on, in, to, and, or, but, not, max, tops, total, each, instead, then, is, are, was, would, will, should, could, can, too')})\b| (?:[\p{L}-]+ ){0,3}${FILM}\b)`

/** "A 90s denim jacket", "90s style" and "from the 80s", but not "a 60s video" */
const DECADES = new RegExp(
  [
    String.raw`(?:(?<=\b(?:in|from|of|like) the )(?:19|20)?\d|['’][2-9]|\b19\d)0['’]?s\b`,
    String.raw`\b[5-9]0s(?=[ -](?:style|look|vibes?|feel|inspired|themed?|music)\b)`,
    String.raw`(?<=(?:^|[.!?;,] |\b(?:an?|this|these|my|our|its|it's|some|in|of|real|original|vintage|retro|early|late) ))[5-9]0s${THING_NEXT}`,
  ].join('|'),
  'giu',
)

/** "10 seconds for the first one, 20 for the others" */
const ALSO_SECONDS =
  /(?<=\b\d+ ?(?:s|secs?|seconds?) for [^.;!?]*(?:,|\band) (?:and )?)(\d+)(?= for the\b)/gi

const DAY = String.raw`\d{1,2}(?:st|nd|rd|th)?`
const IN_MONTH = String.raw`(?:${MONTH}|(?:jan|feb|mar|apr|aug|sept?|oct|nov|dec)\.)`
const TO = '(?: ?[-–—] ?| (?:to|and|until|till|through) )'
const MEDIUM = '(?:video|picture|photo|image|clip|reel|film|ad)'
/** "3 May videos", "In May 3 short videos", "in May 20 % off" and "a May 15-second film" tell no day. */
const IS_DAY = String.raw`(?![\p{L}\d]|[.,:]\d| ?[%\p{Sc}](?!\d)|[ -]?(?:s|secs?|seconds?)\b| of\b| ${MEDIUM}\b| (?:[\p{L}-]+ ){0,2}${MEDIUM}s\b)`
/** "May 5", "December 1-6" and "3.–5. May", but not "Make it 3. December is near" */
const DATES = new RegExp(
  [
    String.raw`\b${IN_MONTH} ${DAY}(?:${TO}(?:${IN_MONTH} )?${DAY})?${IS_DAY}`,
    String.raw`(?<![\d.,:/\p{Sc}]|\p{Sc} )${DAY}\.?(?:${TO}${DAY}\.?)?(?: of)? ${MONTH}${IS_DAY}(?! (?:is|was|will|has|i|we|you|it)\b)`,
  ].join('|'),
  'giu',
)

const NUMBERS = String.raw`\d{1,3}(?:(?:, ?\d{1,3})* (?:and|or) \d{1,3}| ?(?:[-–/+]|to) ?\d{1,3})?(?![\d:x×%]|[.,]\d| ?[x×] ?\d)`
/** "Ages 3-5", "sizes 8, 10 and 12", "feeds 12", "a 5 minute facial" and "dries in 60 seconds" tell of a thing. */
const OF_THING = new RegExp(
  [
    String.raw`(?<=\b(?:${anyOf('ages?, aged, sizes?, feeds, serves, seats, sleeps, fits, holds, makes, takes')})(?: (?:up to|about|around|only|just|for))* )${NUMBERS}(?! (?:[\p{L}-]+ ){0,3}${FILM}\b|(?<=\b${FILM}\b[^.;!?]*) ?s(?:ecs?|econds?)?\b)`,
    String.raw`\b(?!1\b)\d{1,3}(?=[ -]min(?:ute)?s?${THING_NEXT})`,
    // "60 minutes" are longer than any film, and so is what is left on "for 5 minutes".
    String.raw`(?:(?<=\b(?<!\b${FILM} )for )[2-9]|\b\d{2,3})(?=[ -]?min(?:ute)?s?\b(?! (?:[\p{L}-]+ ){0,3}${FILM}\b))`,
    String.raw`(?<=\b(?:ready|done|dry|dries|(?:bake|boil|brew|charge|cook|fold|heat|melt|open|set|warm|work)s)(?: up| down)? in (?:(?:under|about|only|just) )*)${NUMBERS}(?= ?(?:s|secs?|seconds?|min(?:ute)?s?)\b)`,
  ].join('|'),
  'giu',
)

/** "A reel 4 the mug" */
const FOR = /(?<=\p{L} )4(?= (?:the|my|our)\b(?! same\b))/giu

/** The first of ten digits that no reader takes for an amount. */
const ZERO = 0x1d7f6
const lookalike = (digit: string) => String.fromCodePoint(ZERO + Number(digit))
const DIGITS = /[\u{1d7f6}-\u{1d7ff}]/gu
/** How such a day stands in a request: "may 5", "5th may" */
export const DATE = String.raw`(?:${MONTH} ${DIGITS.source}+(?:st|nd|rd|th)?|${DIGITS.source}+(?:st|nd|rd|th)?(?: of)? ${MONTH})`

/**
 * Writes numbers that look like others so that they are read as they were meant: "12 34 56 78" orders no
 * 12 videos and lasts no 56 seconds.
 */
export function withoutLookalikes(text: string, named: readonly { name: string }[] = []) {
  const sums = sumsIn(text).map(({ written }) => written)
  // A "5-minute mask" is found by its name.
  const isNamed = (some: string) => named.some(({ name }) => name.includes(some))
  return text
    .replace(PHONE_NUMBER, (number) =>
      sums.some((sum) => sum.includes(number))
        ? number
        : number.replaceAll(/[()]/g, '').replaceAll(/\d/g, lookalike),
    )
    .replace(DATES, (date) => date.replaceAll('.', '').replaceAll(/\d/g, lookalike))
    .replace(DECADES, (years) => years.replaceAll(/\d/g, lookalike))
    .replace(OF_THING, (some) => (isNamed(some) ? some : some.replaceAll(/\d/g, lookalike)))
    .replace(SECONDS, '$1 sec')
    .replace(ALSO_SECONDS, '$1 sec')
    .replace(CUT_TO, '$& sec')
    .replace(TOO_SHORT, 'it')
    .replace(BETTER, '$& sec')
    .replace(FOR, 'for')
}

/** The same words as somebody wrote them. */
export const withUsualDigits = (words: string) =>
  words.replace(DIGITS, (digit) => String((digit.codePointAt(0) ?? ZERO) - ZERO))

import { sumsIn } from '@plivan/contract/money.ts'

/** "020 7946 0018", "+45 12 34 56 78", "(030) 123456" */
const PHONE_NUMBER =
  /(?<![\p{L}\p{N}.,:/\p{Sc}-]|\p{Sc} )(?:\+ ?)?\(?\d(?:[ \u00a0\u202f()./-]{0,2}\d){6,14}(?![\p{L}\p{N}%]|[.,:]\d| ?(?:s|secs?|seconds?|min|px|m?m|cm|m?l|k?g)\b)/gu
/** "20 sek" and "20 segundos" are seconds, and "price 20 sek" is money in Sweden. */
const SECONDS =
  /(?<!\b(?:price|costs?|for|now|only|was|from|of)(?: (?:is|of|now|only|just))*:? )\b([1-6]?\d) ?(?:[Ss]ek(?:und\w*)?|[Ss]eg(?:undos?)?)\b/g

/** "A reel 4 the mug" */
const FOR = /(?<=\p{L} )4(?= (?:the|my|our)\b(?! same\b))/giu

/** The first of ten digits that no reader takes for an amount. */
const ZERO = 0x1d7f6
const DIGITS = /[\u{1d7f6}-\u{1d7ff}]/gu

/**
 * Writes numbers that look like others so that they are read as they were meant: "12 34 56 78" orders no
 * 12 videos and lasts no 56 seconds.
 */
export function withoutLookalikes(text: string) {
  const sums = sumsIn(text).map(({ written }) => written)
  return text
    .replace(PHONE_NUMBER, (number) =>
      sums.some((sum) => sum.includes(number))
        ? number
        : number
            .replaceAll(/[()]/g, '')
            .replaceAll(/\d/g, (digit) => String.fromCodePoint(ZERO + Number(digit))),
    )
    .replace(SECONDS, '$1 sec')
    .replace(FOR, 'for')
}

/** The same words as somebody wrote them. */
export const withUsualDigits = (words: string) =>
  words.replace(DIGITS, (digit) => String((digit.codePointAt(0) ?? ZERO) - ZERO))

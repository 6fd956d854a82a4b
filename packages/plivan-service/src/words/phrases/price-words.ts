import type { About } from '../pieces.ts'
import { isPause, isStop, isUnknown, means, type Sense, isWord } from '../senses.ts'
import { isReduced } from './offer-words.ts'

const LEADS =
  /^(?::|,|of|the|new|should|be|must|say|says|has|changed|went|goes|down|up|up to|wrong|right|correct|old|sale|our|my|so|and|but|make|made|it's|its|they're|for)$/

/** Whether a word can lead to a price: "the price is wrong, it's $18" */
export const leadsToPrice = (sense: Sense | undefined, isFirst: boolean) =>
  sense !== undefined &&
  !isStop(sense) &&
  (means(sense, 'price', 'costs', 'at', 'before', 'thing', 'must', 'isNot', 'pays') ||
    LEADS.test(sense.plain)) &&
  // The words that lead to a price never begin with a comma or "of".
  !(isFirst && /^(?:,|of)$/.test(sense.plain))

/** A sum, and the words that lead to it */
export interface Sum {
  at: number
  sense: Sense
  led: readonly Sense[]
}

const lastOf = ({ led }: Sum, fits: (sense: Sense) => boolean) => led.findLastIndex(fits)

/** "$18, not $22" and "it says $22, but it's $18" name a wrong price, which is not an old one. */
export function isWrongPrice(sum: Sum, senses: readonly Sense[]) {
  const isWritten = isWord(sum.led.at(-1), 'says', 'said', 'shows', 'showed')
  const behind = senses.slice(sum.at + 1, sum.at + 7)
  if (isWritten && behind.some(({ is }) => is === 'money' || is === 'number')) return true
  const isSo = (sense: Sense) =>
    means(sense, 'costs', 'must', 'thing') || isWord(sense, 'now', 'is', 'are', 'its', 'but')
  const isNot = (sense: Sense) => means(sense, 'isNot') || isWord(sense, 'not', 'rather than')
  return lastOf(sum, isNot) > lastOf(sum, isSo)
}

/** "It was $40", "down from $40" */
export const isOldPrice = (sum: Sum) =>
  lastOf(sum, (sense) => means(sense, 'before')) >
  lastOf(sum, (sense) => means(sense, 'costs') || isWord(sense, 'now', 'only', 'is', 'are', 'to'))

/** Whether a sum is where a price belongs: "the price is $18", "the mug, $18", "my $18 mug" */
export function belongs({ at, led }: Sum, senses: readonly Sense[]) {
  const previous = senses[at - led.length - 1]
  const next = senses[at + 1]
  return (
    led.some(
      (sense) =>
        means(sense, 'price', 'costs', 'at') || /^(?:it's|its|they're|:)$/.test(sense.plain),
    ) ||
    next?.is === 'product' ||
    means(next, 'price', 'per') ||
    previous?.is === 'product' ||
    isPause(previous) ||
    previous?.is === 'mark' ||
    isWord(previous, 'put', 'add', 'show') ||
    // A product that the shop does not list counts too.
    isUnknown(previous) ||
    means(previous, 'media', 'and', 'say', 'only', 'soon', 'weekday', 'correct', 'courtesy')
  )
}

/** Whether a sum is money, or a number that the words call a price. */
export function isPrice({ at, sense, led }: Sum, { senses, isPriced }: About) {
  const next = senses[at + 1]
  // "20 sek" are seconds unless they are a price.
  const isNamed = led.some((each) => means(each, 'price', 'costs'))
  if (sense.is === 'money') return isNamed || !/^\d+ ?sek$/i.test(sense.plain)
  if (
    sense.is !== 'number' ||
    /:/.test(sense.value) ||
    next?.plain === 'for' ||
    means(next, 'seconds', 'media', 'unit', 'month')
  )
    return false
  const isDecimal = /\.\d\d$/.test(sense.value) && led.at(-1)?.plain !== 'at'
  // In "just one, $22" the "one" is a count.
  const isTold =
    /\d/.test(sense.plain) &&
    (led.some((each) => means(each, 'at', 'before', 'thing')) ||
      means(next, 'per', 'before', 'soon', 'weekday', 'until'))
  return isNamed || isDecimal || isReduced(at, senses) || (isPriced && isTold)
}

/** "$5 shipping", "$5 off", "over $50", "we sell 5", "2 videos for $30", "we want to make $1000" */
export function isOtherSum({ at, led }: Sum, senses: readonly Sense[]) {
  const [before, first, last, next] = [-3, -2, -1, 1].map((place) => senses[at + place])
  const clause = senses.slice(senses.slice(0, at).findLastIndex(isPause) + 1, at)
  const isOfVideos = isWord(last, 'for') && means(first, 'media') && before?.is !== 'product'
  // "We raised $500 for the shelter", but not "we raised the price to $20"
  const isGiven =
    clause.some((sense) => means(sense, 'otherSum')) &&
    !clause.some((sense) => means(sense, 'price'))
  // "It's 3 for 2 now"
  const isDeal =
    isWord(last, 'for') && first?.is === 'number' && /^\d$/.test(senses[at]?.plain ?? '')
  return (
    isDeal ||
    isOfVideos ||
    isGiven ||
    means(next, 'fee', 'off') ||
    means(first, 'fee') ||
    means(last, 'fee', 'save') ||
    isWord(last, 'over', 'under', 'above', 'below', 'worth', 'between', 'sell', 'sold') ||
    isWord(before, 'between') ||
    (isWord(last, 'make', 'made') && !led.some((sense) => means(sense, 'thing')))
  )
}

import type { About, Read, Reader } from '../pieces.ts'
import { isPause, isWord, means, type Sense } from '../senses.ts'
import { firstFormAt, type Form, formAt } from './forms.ts'
import { dealOf, listBefore, offerAsWritten } from './offer-as-written.ts'
import { endOfCondition, isForSomeBuyers, readEarned } from './read-condition.ts'
import { readUntil } from './read-day.ts'

const FOR = ['=for', '=for only', '=for just'] as const
/** "Soaps" in "3 soaps for £15", but not videos */
const isGoods = (sense: Sense) =>
  sense.is === 'word' && sense.plain.endsWith('s') && !means(sense, 'media', 'unit', 'seconds')
const isTogether = ({ plain }: Sense) => /^(?:all|both|together)\b/.test(plain)

/** Deals that an ad quotes in the shop's own words. The first match counts. */
const DEALS: readonly Form[] = [
  // "Up to 50% off" promises less than "50% off".
  ['=up to', 'percent', 'off?'],
  ['save', 'money'],
  ['money', ['=off', '=discount']],
  // "The second one half price"
  ['nth', ['=one', 'product', ''], 'deal'],
  // "Free shipping over $50"
  ['deal', ['=over', '=above', '=from'], 'money'],
  ['deal'],
  // "Both for $50"
  [[isTogether], [...FOR, ''], 'money'],
]
/** Deals that count what a customer buys */
const COUNTED: readonly Form[] = [
  ['number', ['product', isGoods, ''], FOR, '=the', '=price', '=of', 'number'],
  // "3 for £15 instead of £18"
  [
    'number',
    ['product', isGoods, ''],
    FOR,
    'only?',
    ['money', 'number'],
    '=instead of',
    ['money', 'number'],
  ],
  ['number', ['product', isGoods, ''], FOR, 'only?', ['money', 'number']],
  // "£30 for three"
  ['money', '=for', 'number'],
]

/**
 * Reads what an ad says besides the price: "20% off until Sunday", "buy 2 get 1 free", "only 5
 * left".
 */
export const readOffer: Reader = (at, about) =>
  readEarned(at, about) ?? readForSome(at, about) ?? readUntil(at, about)

/**
 * "20% off for members" does not apply to everyone, so an ad quotes exactly these words or leaves
 * the offer out.
 */
const readForSome: Reader = (at, about) => {
  const read =
    readSaved(at, about) ?? readSet(at, about) ?? readDeal(at, about) ?? readLeft(at, about)
  if (!read?.says.some(({ is }) => is === 'offer')) return read ?? readGiven(at, about)
  const end = endOfCondition(read.to, about.senses)
  if (isForSomeBuyers(at, about.senses)) return { to: end ?? read.to, says: [{ is: 'unknown' }] }
  return end === undefined ? read : offerAsWritten(at, end, about)
}

/** "A free candle with every teapot" */
const readGiven: Reader = (at, about) => {
  const { senses } = about
  const gift = senses.slice(at + 1, at + 5)
  const lead = gift.findIndex((sense) => isWord(sense, 'with') || means(sense, 'media'))
  const end =
    means(senses[at], 'free') && lead > 0 ? endOfCondition(at + 1 + lead, senses) : undefined
  return end === undefined ? undefined : offerAsWritten(at, end, about)
}

/** "20% off", "a 20% discount", "save 20%" */
function readSaved(start: number, { senses, isNew }: About): Read | undefined {
  const isSave = means(senses[start], 'save')
  const at = isSave ? start + 1 : start
  const percent = formAt(['percent'], at, senses) ?? formAt(['number', '=percent'], at, senses)
  if (!percent) return undefined
  const to = at + percent.length
  const next = senses[to]
  const isOff = means(next, 'off') || (isWord(next, 'of') && isPause(senses[to + 1]))
  // "Make it 30%, not 20%"
  const isAgain = isPause(next) || means(next, 'courtesy', 'instead', 'refuse')
  if (!isSave && !isOff && (isNew || !isAgain || means(senses[at - 1], 'into'))) return undefined
  const saved = `${percent[0]?.value}% off`
  return { to: isOff ? to + 1 : to, says: [{ is: 'offer', offer: { saved } }] }
}

const readDeal: Reader = (at, about) => {
  const { senses } = about
  const words = firstFormAt(DEALS, at, senses)
  if (words) {
    const to = at + words.length
    // "Both $50 each"
    if (means(senses[to], 'per')) return undefined
    // "The mug and the lamp together for $120"
    const list = words.some(isTogether) ? listBefore(at, senses) : undefined
    return list === undefined ? offerAsWritten(at, to, about) : dealOf(list, to, about)
  }
  if (formAt(['buy', 'number'], at, senses)) {
    // "Buy one, get one half price"
    const end = senses.slice(at, at + 9).findIndex((sense) => means(sense, 'free', 'deal', 'off'))
    return end > 0 ? offerAsWritten(at, at + end + 1, about) : undefined
  }
  const counted = firstFormAt(COUNTED, at, senses)
  const count = counted?.find(({ is }) => is === 'number')
  const isOther = isWord(senses[at - 1], 'for', 'size', 'sizes', 'age', 'ages', 'number')
  if (!counted || Number(count?.value) < 2 || isOther) return undefined
  const next = senses[at + counted.length]
  const isEnd =
    isPause(next) || means(next, 'until', 'soon', 'weekday', 'only', 'courtesy', 'in', 'condition')
  // "3 for 15" and "£30 for three" are deals only if no word such as "people" follows.
  return isEnd || counted.at(-1)?.is === 'money'
    ? offerAsWritten(at, at + counted.length, about)
    : undefined
}

/** "A pack of three" is a deal only next to a price or an offer. */
const readSet: Reader = (start, about) => {
  const { senses, hasOffer, isPriced } = about
  // "A box" may also be the unit of a price.
  const set =
    formAt([['per'], '=of', 'number'], start, senses) ??
    formAt(['a?', 'setOf', 'number'], start, senses)
  if (!set) return undefined
  const to = start + set.length
  const isVideos = means(senses[to], 'media') || means(senses[start - 1], 'want')
  const isNamed = senses[to]?.is === 'product' && means(senses[to + 1], 'media')
  if (isVideos || isNamed) return { to: to - 1, says: [{ is: 'talk' }] }
  return hasOffer || isPriced ? offerAsWritten(start, to, about) : { to, says: [{ is: 'talk' }] }
}

/** "Only 5 left", "while stocks last" */
const readLeft: Reader = (at, about) => {
  const { senses } = about
  const words =
    formAt(['stocks'], at, senses) ??
    formAt(['only', 'number', ['product', isGoods, ''], 'left'], at, senses)
  return words && offerAsWritten(at, at + words.length, about, 'left')
}

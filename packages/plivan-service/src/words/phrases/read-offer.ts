import type { Reader } from '../pieces.ts'
import { isPause, means, isWord } from '../senses.ts'
import { endOfCondition, isOfSome, readEarned } from './read-condition.ts'
import { readUntil } from './read-day.ts'
import { toldWhole } from './told-whole.ts'

/** Reads what an ad tells beside a price: "20% off until Sunday", "buy 2 get 1 free", "only 5 left". */
export const readOffer: Reader = (at, about) =>
  readEarned(at, about) ?? readForSome(at, about) ?? readUntil(at, about)

/** "20% off for members" is not promised to everybody, so that it is told in these words or not at all. */
const readForSome: Reader = (at, about) => {
  const read =
    readSaved(at, about) ??
    readSet(at, about) ??
    readDeal(at, about) ??
    readLeft(at, about) ??
    readGiven(at, about)
  const isOffer = read?.says.some(({ is }) => is === 'offer')
  const end = isOffer ? endOfCondition(read?.to ?? at, about.senses) : undefined
  if (isOffer && isOfSome(at, about.senses))
    return { to: end ?? read?.to ?? at, says: [{ is: 'unknown' }] }
  return end === undefined ? read : toldWhole(at, end, about)
}

/** "A free candle with every teapot" */
const readGiven: Reader = (at, about) => {
  const { senses } = about
  if (!means(senses[at], 'free')) return undefined
  const behind = senses.slice(at + 1, at + 5)
  const lead = behind.findIndex(({ plain }) => plain === 'with')
  const isMade = behind.slice(0, lead).some((sense) => means(sense, 'media'))
  const end = lead < 1 || isMade ? undefined : endOfCondition(at + 1 + lead, senses)
  return end === undefined ? undefined : toldWhole(at, end, about)
}

/** "20% off", "a 20% discount", "save 20%", "$5 off" */
const readSaved: Reader = (start, about) => {
  const { senses } = about
  // "Up to 50% off" promises less than "50% off".
  if (senses[start]?.plain === 'up to' && senses[start + 1]?.is === 'percent')
    return toldWhole(start, start + (means(senses[start + 2], 'off') ? 3 : 2), about)
  const isSave = means(senses[start], 'save')
  const at = isSave ? start + 1 : start
  const sense = senses[at]
  // "Thirty percent off"
  const isSpelled = sense?.is === 'number' && /^per ?cent$/.test(senses[at + 1]?.plain ?? '')
  const to = isSpelled ? at + 2 : at + 1
  const next = senses[to]
  if (sense?.is === 'money' && (isSave || isWord(next, 'off', 'discount')))
    return toldWhole(start, isSave ? to : to + 1, about)
  if (sense?.is !== 'percent' && !isSpelled) return undefined
  const isOff = means(next, 'off') || (next?.plain === 'of' && isPause(senses[to + 1]))
  // "Make it 30%, not 20%"
  const isAgain =
    !about.isNew &&
    (isPause(next) || means(next, 'courtesy', 'instead', 'refuse')) &&
    !means(senses[at - 1], 'into')
  if (!isSave && !isOff && !isAgain) return undefined
  return {
    to: isOff ? to + 1 : to,
    says: [{ is: 'offer', offer: { saved: `${sense.value}% off` } }],
  }
}

/** "3 for £10", "2 for 1", "buy 2 get 1 free", "free shipping over $50", "half price" */
const readDeal: Reader = (at, about) => {
  const { senses } = about
  const deal = (to: number) => toldWhole(at, to, about)
  const [first, second, third, fourth] = senses.slice(at, at + 4)
  // "The second one half price"
  const isNamed = second?.plain === 'one' || second?.is === 'product'
  const one = means(first, 'nth') ? (isNamed ? 2 : 1) : 0
  if (one > 0 && means(senses[at + one], 'deal')) return deal(at + one + 1)
  if (means(first, 'deal')) {
    const isFrom = isWord(second, 'over', 'above', 'from') && third?.is === 'money'
    return deal(at + (isFrom ? 3 : 1))
  }
  if (means(first, 'buy') && second?.is === 'number') {
    // "Buy 2 get 1 free", "buy one, get one half price"
    const end = senses.slice(at, at + 9).findIndex((sense) => means(sense, 'free', 'deal', 'off'))
    return end > 0 ? deal(at + end + 1) : undefined
  }
  // "£30 for three"
  const isFor = first?.is === 'money' && second?.plain === 'for' && third?.is === 'number'
  if (
    isFor &&
    third.value !== '1' &&
    (isPause(fourth) || means(fourth, 'until', 'soon', 'courtesy'))
  )
    return deal(at + 3)
  // "3 soaps for £15" is a deal, and "3 videos for $20" is none.
  const isOther = /^(?:for|sizes?|ages?|number)$/.test(senses[at - 1]?.plain ?? '')
  if (first?.is !== 'number' || Number(first.value) < 2 || isOther) return undefined
  const isThing =
    second?.is === 'product' ||
    (second?.is === 'word' &&
      second.plain.endsWith('s') &&
      !means(second, 'media', 'unit', 'seconds'))
  const [word, sum, more] = isThing ? senses.slice(at + 2, at + 5) : [second, third, fourth]
  if (!/^for(?: only| just)?$/.test(word?.plain ?? '')) return undefined
  const start = at + (isThing ? 3 : 2)
  const isPriceOf =
    senses
      .slice(start, start + 3)
      .map(({ plain }) => plain)
      .join(' ') === 'the price of'
  if (isPriceOf) return deal(start + 4)
  // "3 for 15 instead of 18"
  if (isWord(more, 'instead of') && /^(?:money|number)$/.test(sum?.is ?? '')) return deal(start + 3)
  const isEnd = isPause(more) || means(more, 'until', 'soon', 'weekday', 'only', 'courtesy', 'in')
  if (sum?.is === 'money' || (sum?.is === 'number' && isEnd)) return deal(start + 1)
  return means(sum, 'only') && more?.is === 'money' ? deal(start + 2) : undefined
}

/** "A pack of three" beside a price, or "a set of 4" that counts nothing */
const readSet: Reader = (start, about) => {
  const { senses, hasOffer, isPriced } = about
  // "A box" is also what something costs by.
  const isPer = means(senses[start], 'per') && senses[start + 1]?.plain === 'of'
  const at = means(senses[start], 'a') || isPer ? start + 1 : start
  if (!(means(senses[at], 'setOf') || isPer) || senses[at + 1]?.is !== 'number') return undefined
  const isVideos = means(senses[at + 2], 'media') || means(senses[start - 1], 'want')
  const isNamed = senses[at + 2]?.is === 'product' && means(senses[at + 3], 'media')
  if (isVideos || isNamed) return { to: at + 1, says: [{ is: 'talk' }] }
  if (!hasOffer && !isPriced) return { to: at + 2, says: [{ is: 'talk' }] }
  return toldWhole(isPer ? start : at, at + 2, about)
}

/** "Only 5 left", "while stocks last" */
const readLeft: Reader = (at, about) => {
  const { senses } = about
  if (means(senses[at], 'stocks')) return toldWhole(at, at + 1, about, 'left')
  if (!means(senses[at], 'only') || senses[at + 1]?.is !== 'number') return undefined
  const behind = senses.slice(at + 2, at + 5)
  const end = behind.findIndex((sense) => means(sense, 'left'))
  if (end < 0 || behind.some((sense) => means(sense, 'media', 'fee'))) return undefined
  return toldWhole(at, at + end + 3, about, 'left')
}

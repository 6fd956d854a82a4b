import type { Reader } from '../pieces.ts'
import { isPause, isStop, isUnknown, means, type Sense, isWord } from '../senses.ts'
import { endOf } from './clauses.ts'
import { firstFormAt, type Form } from './forms.ts'
import { offerAsWritten } from './offer-as-written.ts'

const LONGEST = 14

/** "For everyone", "for the weekend" and "for our spring collection" are not conditions. */
const isForAll = (sense?: Sense) =>
  sense?.is !== 'word' ||
  isWord(sense, 'you', 'me', 'us', 'everyone', 'everybody', 'all', 'everything', 'anyone') ||
  means(sense, 'the', 'a', 'occasion', 'sale', 'soon', 'weekday', 'month', 'media', 'only')

/** "With every purchase", but not "with every video" */
const isGained = (sense: Sense) => !means(sense, 'media')
const isSome = (sense: Sense) => !isForAll(sense)

const CONDITIONS: readonly Form[] = [
  ['condition'],
  [['=over', '=above'], 'money'],
  // "50% off the second mug", "your next order"
  ['=the', 'nth', 'product'],
  ['=your', ['nth', '=next']],
  // "With every purchase"
  ['=with', 'each', [isGained]],
  ['crowd', 'only'],
  // "For our members", "for the first 50 customers"
  [['=for', '=to'], 'the', ['crowd', 'nth']],
  [['=for', '=to'], [isSome]],
]
const isCondition = (at: number, senses: readonly Sense[]) =>
  firstFormAt(CONDITIONS, at, senses) !== undefined

/** What an offer is for, such as "everything" in "20% off everything for members" */
const isObject = (sense?: Sense) =>
  sense?.is === 'product' || means(sense, 'the', 'all', 'eachOf', 'stock', 'range')

/**
 * Returns where the condition of an offer ends: "if you buy two", "with code MUG10", "for members"
 */
export function endOfCondition(start: number, senses: readonly Sense[]): number | undefined {
  let at = start
  while (!isCondition(at, senses) && isObject(senses[at])) at += 1
  // "20% off, use code MUG10", "20% off (members only)"
  if (isPause(senses[at]) && !isStop(senses[at]) && !means(senses[at + 1], 'crowd', 'condition'))
    return undefined
  if (isPause(senses[at]) && !isStop(senses[at])) at += 1
  return isCondition(at, senses) ? endOf(at + 1, senses, endsPart) : undefined
}

const endsPart = (sense: Sense) =>
  isPause(sense) || means(sense, 'media', 'until', 'soon', 'weekday', 'courtesy')

/** "Spend $50 and get 10% off", "members save 20%", "if you buy two you get a free mug" */
export const readEarned: Reader = (start, about) => {
  const { senses } = about
  const isStart = isPause(senses[start - 1]) || means(senses[start - 1], 'and')
  if (!isStart || !earns(start, senses)) return undefined
  const sentence = senses.slice(start, start + LONGEST)
  const end = sentence.findIndex((sense) => isStop(sense) || means(sense, 'media'))
  const gain = (end < 0 ? sentence : sentence.slice(0, end)).findLastIndex(
    (sense) => sense.is === 'percent' || means(sense, 'free', 'deal'),
  )
  if (gain < 1) return undefined
  const next = sentence[gain + 1]
  // "A free mug"
  const isFree =
    means(sentence[gain], 'free') &&
    (next?.is === 'product' || means(next, 'gift') || isUnknown(next))
  return offerAsWritten(start, start + gain + (isFree || means(next, 'off') ? 2 : 1), about)
}

/** In "a video of the mug members get 20% off", it is unclear where the offer begins. */
export function isForSomeBuyers(at: number, senses: readonly Sense[]) {
  const last = senses.slice(0, at).findLastIndex((sense) => !means(sense, 'get', 'save', 'a'))
  return means(senses[last], 'crowd') || (last < at - 1 && isUnknown(senses[last]))
}

/** Beginnings of a sentence that say what a customer has to do or to be */
const EARNS: readonly Form[] = [
  ['buy'],
  // "For members 20% off", "plumbers get 20% off"
  ['=for', 'the?', 'crowd'],
  [
    ['crowd', isUnknown],
    ['get', 'save'],
  ],
  ['crowd', 'get?', 'percent'],
]
const earns = (at: number, senses: readonly Sense[]) =>
  firstFormAt(EARNS, at, senses) !== undefined ||
  (means(senses[at], 'condition') &&
    senses.slice(at + 1, at + 5).some((sense) => means(sense, 'buy', 'get', 'crowd')))

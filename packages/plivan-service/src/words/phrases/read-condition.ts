import type { Reader } from '../pieces.ts'
import { isPause, isStop, isUnknown, means, type Sense, isWord } from '../senses.ts'
import { toldWhole } from './told-whole.ts'

const LONGEST = 14

/** "For everyone", "for the weekend" and "for our spring collection" leave out nobody. */
const isForAll = (sense?: Sense) =>
  sense?.is !== 'word' ||
  isWord(sense, 'you', 'me', 'us', 'everyone', 'everybody', 'all', 'everything', 'anyone') ||
  means(sense, 'the', 'a', 'occasion', 'sale', 'soon', 'weekday', 'month', 'media', 'only')

/** What an offer is for, such as "everything" in "20% off everything for members" */
const isObject = (sense?: Sense) =>
  sense?.is === 'product' ||
  means(sense, 'the', 'all', 'eachOf', 'stock') ||
  isWord(
    sense,
    'everything',
    'any',
    'but',
    'on',
    'in',
    'store',
    'shop',
    'selected',
    'items',
    'products',
    'orders',
    'purchases',
  )

function isCondition(at: number, senses: readonly Sense[]) {
  const [first, second, third] = senses.slice(at, at + 3)
  const lead = first?.plain ?? ''
  if (means(first, 'condition')) return true
  if (/^(?:over|above)$/.test(lead)) return second?.is === 'money'
  // "50% off the second mug"
  if (lead === 'the') return means(second, 'nth') && third?.is === 'product'
  if (lead === 'your') return means(second, 'nth') || second?.plain === 'next'
  // "With every purchase"
  if (lead === 'with') return means(second, 'each') && !means(third, 'media')
  if (lead !== 'for' && lead !== 'to') return means(first, 'crowd') && means(second, 'only')
  // "For our members", "for the first 50 customers"
  return means(second, 'the') ? means(third, 'crowd', 'nth') : !isForAll(second)
}

/** Where the condition ends under which something is offered: "if you buy two", "with code MUG10", "for members" */
export function endOfCondition(start: number, senses: readonly Sense[]): number | undefined {
  let at = start
  while (!isCondition(at, senses) && isObject(senses[at])) at += 1
  // "20% off, use code MUG10", "20% off (members only)"
  if (isPause(senses[at]) && !isStop(senses[at]) && !means(senses[at + 1], 'crowd', 'condition'))
    return undefined
  if (isPause(senses[at]) && !isStop(senses[at])) at += 1
  return isCondition(at, senses) ? endOfPart(at + 1, senses) : undefined
}

function endOfPart(start: number, senses: readonly Sense[]) {
  const length = senses
    .slice(start)
    .findIndex(
      (sense) => isPause(sense) || means(sense, 'media', 'until', 'soon', 'weekday', 'courtesy'),
    )
  return length < 0 ? senses.length : start + length
}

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
  return toldWhole(start, start + gain + (isFree || means(next, 'off') ? 2 : 1), about)
}

/** "A video of the mug members get 20% off": nobody can tell where these words begin. */
export function isOfSome(at: number, senses: readonly Sense[]) {
  const last = senses.slice(0, at).findLastIndex((sense) => !means(sense, 'get', 'save', 'a'))
  return means(senses[last], 'crowd') || (last < at - 1 && isUnknown(senses[last]))
}

/** Whether a sentence begins with what somebody has to do or to be */
function earns(at: number, senses: readonly Sense[]) {
  const [first, second, ...more] = senses.slice(at, at + 5)
  return (
    means(first, 'buy') ||
    (means(first, 'condition') &&
      [second, ...more].some((sense) => means(sense, 'buy', 'get', 'crowd'))) ||
    // "For members 20% off", "plumbers get 20% off"
    (first?.plain === 'for' && [second, more[0]].some((sense) => means(sense, 'crowd'))) ||
    ((means(first, 'crowd') || isUnknown(first)) && means(second, 'get', 'save')) ||
    (means(first, 'crowd') && [second, more[0]].some((sense) => sense?.is === 'percent'))
  )
}

import type { About, Reader } from '../pieces.ts'
import { isPause, isStop, isUnknown, means, type Sense, isWord } from '../senses.ts'
import { endOf, endOfClause, isClauseStart } from './clauses.ts'

/** "There is no music" and "it has no words" find fault with a result, and take nothing away. */
export function isMissed(from: number, { senses, isNew }: About) {
  // A reader may begin with "has".
  const at = senses.findIndex((sense, place) => place >= from && !means(sense, 'with'))
  if (isNew || !isWord(senses[at], 'no', 'not')) return false
  let start = at
  while (!isPause(senses[start - 1])) start -= 1
  const before = senses.slice(start, at)
  const isTold = before.some((sense) => means(sense, 'is') || TELLS.test(sense.plain))
  return isTold && !before.some((sense) => means(sense, 'must', 'want', 'change', 'make'))
}
const TELLS = /^(?:has|have|had|got|there's|hear|see)$/

/** "It is dark, could that be my screen?" asks, and "it is dark, can you change that?" does not. */
export function isAsked(at: number, senses: readonly Sense[]) {
  let end = at
  while (!isStop(senses[end])) end += 1
  const isOrder = senses.slice(at, end).some((sense) => means(sense, 'want', 'change', 'make'))
  return senses[end]?.plain === '?' && !isOrder
}

const GOOD = /^(?:good|great|nice|lovely|perfect|amazing|fine|ok|okay|fantastic|brilliant|spot on)$/

/** These find fault, or ask for something: "my mum can't read it", "I see a typo". */
const isWanted = (sense: Sense) =>
  means(sense, 'refuse', 'isNot', 'want', 'must', 'change') ||
  /n't$|^(?:too|less|cannot|see|miss|missing|only|wish|expected|call|name)$/.test(sense.plain)

/** "I showed it to my team", "people scroll on" and "I'll test it" ask for nothing. */
export const readRemark: Reader = (start, { senses, isNew }) => {
  const [first, second] = senses.slice(start, start + 2)
  if (isNew || !isClauseStart(start, senses) || !means(first, 'who')) return undefined
  // "People dancing" wants to see some.
  if (!second || second.plain.endsWith('ing') || means(second, 'in', 'with')) return undefined
  const end = endOfClause(start, senses)
  const isChat = (sense: Sense) =>
    isUnknown(sense) ||
    means(sense, 'who', 'filler', 'courtesy', 'in', 'of', 'into', 'the', 'a', 'and', 'it', 'thing')
  const clause = senses.slice(start, end)
  return clause.every(isChat) && !clause.some(isWanted)
    ? { to: end, says: [{ is: 'talk' }] }
    : undefined
}

/** "It is dark outside", "the radio's on in here" */
export const readSurroundings: Reader = (start, { senses, isNew }) => {
  const first = senses[start]
  if (isNew || !isClauseStart(start, senses) || !means(first, 'the', 'thing', 'is'))
    return undefined
  const end = endOfClause(start, senses)
  const clause = senses.slice(start, end)
  const isTold = clause.some((sense) => means(sense, 'is') || sense.plain.endsWith("'s"))
  const isOfResult = (sense: Sense) => means(sense, 'whole', 'media') || sense.is === 'product'
  return isTold &&
    clause.some((sense) => means(sense, 'here')) &&
    !clause.some((sense) => isWanted(sense) || isOfResult(sense))
    ? { to: end, says: [{ is: 'talk' }] }
    : undefined
}

const ASKS = /^(?:is|are|was|were|did|does|has|who|where|when|which|how|why)$/
const ASKS_OF_PAST = /^(?:was|were|did|does|has|who|where|when)$/

/** "Is it dark on purpose?" and "did you make it darker?" ask, and change nothing. */
export const readQuestion: Reader = (start, { senses, isNew }) => {
  const first = senses[start]
  if (isNew || !ASKS.test(first?.plain ?? '') || !isClauseStart(start, senses)) return undefined
  const end = endOf(start, senses, isStop)
  const sentence = senses.slice(start, end)
  const isOrder =
    !ASKS_OF_PAST.test(first?.plain ?? '') &&
    sentence.some((sense) => means(sense, 'make', 'change', 'want', 'courtesy'))
  if (senses[end]?.plain !== '?' || isOrder) return undefined
  return { to: end, says: [{ is: sentence.some(isUnknown) ? 'unknown' : 'talk' }] }
}

/** "The lamp is perfect, the mug is too dark" is about the mug. */
export const readPraise: Reader = (start, { senses, isNew }) => {
  const isTold = means(senses[start], 'is') || senses[start]?.plain === 'is better'
  if (isNew || !isTold || means(senses[start], 'must')) return undefined
  // "The first is better than the second"
  if (senses[start]?.plain === 'is better' && senses[start + 1]?.plain === 'than')
    return { to: endOfClause(start, senses), says: [{ is: 'sign', sign: 'fine' }] }
  let at = start + 1
  while (means(senses[at], 'bit', 'is')) at += 1
  const isGood = GOOD.test(senses[at]?.plain ?? '') && !means(senses[at + 1], 'tone', 'pace')
  return isGood && (isPause(senses[at + 1]) || means(senses[at + 1], 'and'))
    ? { to: at + 1, says: [{ is: 'sign', sign: 'fine' }] }
    : undefined
}

const DOUBTS = /^(?:nobody|worried|scared|feared|thought|would be)$/

/** "I was afraid it would be too dark" */
export const isDoubted = (at: number, senses: readonly Sense[]) =>
  senses
    .slice(Math.max(0, at - 5), at)
    .some((sense, place, before) => DOUBTS.test(sense.plain) && !before.slice(place).some(isPause))

import type { About, Reader } from '../pieces.ts'
import { isPause, isStop, means, type Sense, isWord } from '../senses.ts'
import { endOfClause } from './clauses.ts'

/**
 * Whether words find fault with a result instead of refusing something: "There is no music", "it’s
 * dull without music"
 */
export function isMissed(from: number, { senses, isNew }: About) {
  // The words may begin with "has".
  const at = senses.findIndex((sense, place) => place >= from && !means(sense, 'with'))
  if (isNew || !isWord(senses[at], 'no', 'not', 'without')) return false
  let start = at
  while (!isPause(senses[start - 1]) && !isWord(senses[start - 1], 'and', 'but')) start -= 1
  const before = senses.slice(start, at)
  // "Can they be without words?" is a request.
  const isTold = before.some(
    (sense) => (means(sense, 'is') && sense.plain !== 'be') || TELLS.test(sense.plain),
  )
  // "It’s nicer without music"
  const isBetter = before.some((sense) => means(sense, 'praise') || sense.plain.endsWith('er'))
  if (isBetter && isWord(senses[at], 'without')) return false
  return isTold && !before.some((sense) => means(sense, 'must', 'want', 'change', 'make'))
}
const TELLS = /^(?:has|have|had|got|there's|hear|see)$/

/**
 * "It is dark, could that be my screen?" is a question, but "it is dark, can you change that?" is a
 * request.
 */
export function isAsked(at: number, senses: readonly Sense[]) {
  let end = at
  while (!isStop(senses[end])) end += 1
  const isOrder = senses.slice(at, end).some((sense) => means(sense, 'want', 'change', 'make'))
  const isBlame = senses
    .slice(Math.max(0, at - 4), at)
    .some(({ plain }) => /^(?:why|how come)\b/.test(plain))
  // "It is gloomy, more light?" asks for more light.
  const from = senses.slice(0, end).findLastIndex(isPause) + 1
  const isWish = from > at && senses.slice(from, end).every((sense) => means(sense, 'bit', 'tone'))
  return senses[end]?.plain === '?' && !isOrder && !isBlame && !isWish
}

/** "The lamp is perfect, the mug is too dark" is about the mug. */
export const readPraise: Reader = (start, { senses, isNew }) => {
  const isTold = means(senses[start], 'is') || senses[start]?.plain === 'is better'
  if (isNew || !isTold || means(senses[start], 'must')) return undefined
  // "The first is better than the second"
  const than = senses[start + 1]?.plain === 'better' ? start + 2 : start + 1
  if (senses[than - 1]?.plain.endsWith('better') && senses[than]?.plain === 'than')
    return { to: endOfClause(start, senses), says: [{ is: 'sign', sign: 'fine' }] }
  let at = start + 1
  while (means(senses[at], 'bit', 'is')) at += 1
  const isGood = means(senses[at], 'praise') && !means(senses[at + 1], 'tone', 'pace')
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

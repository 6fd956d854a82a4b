import type { About } from '../pieces.ts'
import { isPause, isWord, means, type Sense, sensesIn } from '../senses.ts'
import { isAsked, isDoubted } from './remarks.ts'

/**
 * What the operator thinks of a look or of the music: it is wanted, there is too much or too little
 * of it, or it is fine.
 */
export type Opinion = 'wanted' | 'too much' | 'too little' | 'fine'

/** "Too dark", "less dark", "not so dark" */
const isTooMuch = (sense: Sense) => means(sense, 'turn') && sense.plain !== 'to'
/** "Darker" and "more cheerful" ask for something even in "it is darker". */
const isCompared = (sense?: Sense) => /(?:er|more .*)$/.test(sense?.plain ?? '')

/** "Slower" and "a bit brighter, please" */
export const comparesOnly = (text: string) =>
  sensesIn(text, [])
    .filter((sense) => !isPause(sense) && (isCompared(sense) || !means(sense, 'bit', 'courtesy')))
    .every(isCompared)

/** Returns the opinion that the words from `start` on express about the word at `at`. */
export function opinionOf(start: number, at: number, about: About): Opinion {
  const { senses, isNew } = about
  // "The music is too sad, something happier"
  const from = Math.max(
    start,
    senses.findLastIndex((sense, place) => place < at && isPause(sense)) + 1,
  )
  const look = senses[at]
  const led = senses.slice(from, at)
  const isDenied = led.some((sense) => means(sense, 'isNot') || isWord(sense, 'nothing'))
  // "It isn’t hard to follow" is not a complaint, and neither is "a tiny mug" in a first request.
  if (means(look, 'complaint')) return isNew || isDenied ? 'fine' : 'wanted'
  // "To dark"
  const isSlip = led.length === 1 && isWord(led[0], 'to') && isPause(senses[from - 1])
  const isToo = isSlip || led.some(isTooMuch)
  const isNot = isDenied || led.some((sense) => isWord(sense, 'not', 'no'))
  // "It isn’t too dark", "nobody said it’s too dark"
  if (isToo && !isNew && (isDenied || isDoubted(at, senses))) return 'fine'
  if (led.some((sense) => isWord(sense, 'no')) || isPraised(from, at, about)) return 'fine'
  const isState = !isNew && led.some((sense) => means(sense, 'is') && !isWord(sense, 'be'))
  // Shapes and places have no degrees. "Tall" is a complaint in "I asked for wide and this is
  // tall", but a wish in "make sure it’s tall".
  const isBegun = isPause(senses[from - 1]) || isWord(senses[from - 1], 'and', 'but')
  if (means(look, 'shape', 'place'))
    return isToo || isNot || (isState && isBegun) ? 'fine' : 'wanted'
  // "It doesn’t have to be so fast", "it goes by so fast"
  const isTold = isNot || led.some((sense) => means(sense, 'passes'))
  if (isTold && led.some((sense) => isWord(sense, 'so', 'as', 'that'))) return 'too much'
  const isFault = means(look, 'fault')
  // "Not bright enough" and "it’s not very bright" ask for more light.
  const isMissed = isNot && !isToo && (means(senses[at + 1], 'enough') || !isFault)
  if (isMissed) return 'too little'
  if (isToo || isNot) return 'too much'
  if (isNew || isCompared(look)) return 'wanted'
  const isFound = isState ? !isAsked(at + 1, senses) : findsFault(from, led, senses)
  if (isFault && isFound) return 'too much'
  return isState ? 'fine' : 'wanted'
}

/** "Great, but a bit dark", unlike "make it a bit dark" */
function findsFault(from: number, led: readonly Sense[], senses: readonly Sense[]) {
  const begin = senses.findLastIndex((sense, at) => at < from && isPause(sense)) + 1
  return (
    led.some((sense) => means(sense, 'bit')) &&
    !senses
      .slice(begin, from)
      .some((sense) => means(sense, 'make', 'want', 'must', 'change', 'with'))
  )
}

/**
 * "I love the warm light", "it’s nice and slow", "perfect for my stories", "the warm light is
 * lovely"
 */
function isPraised(from: number, at: number, { senses }: About) {
  const before = senses.slice(Math.max(0, from - 3), from)
  const clause = before.slice(
    before.findLastIndex((sense) => isPause(sense) || means(sense, 'and')) + 1,
  )
  // "I love warm light" expresses a taste, unlike "I love how warm it is".
  const isLoved = clause
    .slice(0, from === at && !clause.at(-1)?.plain.endsWith(' how') ? -1 : undefined)
    .some((sense) => means(sense, 'love'))
  // "Make it nice and slow" asks for it, and "it’s great and it’s too slow" finds fault.
  const isSaid = senses.slice(Math.max(0, from - 5), from).some((sense) => means(sense, 'is'))
  const isNice = isWord(before.at(-1), 'and') && means(before.at(-2), 'praise')
  const isNiceAnd = isSaid && isNice && !senses.slice(from, at).some((sense) => means(sense, 'is'))
  const isPurpose = senses[at]?.plain.startsWith('for ') && means(senses[at - 1], 'praise')
  const is = means(senses[at + 1], 'whole', 'sound') ? at + 2 : at + 1
  const isGood =
    means(senses[is], 'is') && (means(senses[is + 1], 'praise') || isWord(senses[is + 1], 'wrong'))
  return isLoved || isNiceAnd || isPurpose || isGood
}

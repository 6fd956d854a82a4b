import type { Kind } from '../lexicon.ts'
import type { About, Reader } from '../pieces.ts'
import { isWord, means, type Sense } from '../senses.ts'
import { endOf } from './clauses.ts'
import { endOfLook, endOfOther, isOfText } from './look-subject.ts'
import { LOOK_WISHES } from './look-wishes.ts'
import { opinionOf } from './opinion.ts'

const KINDS = ['tone', 'pace', 'near', 'size', 'long', 'shape', 'place'] as const satisfies Kind[]

const kindOf = (sense?: Sense) => KINDS.find((kind) => means(sense, kind))

/**
 * Returns the look that a word right before a thing asks for: "a square video". "A quick video" is
 * only about when it is made.
 */
export function lookOf(sense: Sense | undefined) {
  const kind = kindOf(sense)
  const isLook = kind && kind !== 'size' && kind !== 'long' && !means(sense, 'filler', 'complaint')
  return isLook ? LOOK_WISHES[sense?.means[kind] ?? '']?.wishes : undefined
}

/** "One long, one short" distinguishes two videos, but "a short video" sets no length. */
export function lengthOf(sense: Sense | undefined, { senses, isNew }: About) {
  const isTold = (long: string) => senses.some((each) => each.means.long === long)
  if (!isNew || !sense?.means.long || !isTold('shorter') || !isTold('longer')) return undefined
  return {
    is: 'wish' as const,
    wishes: {},
    stretch: { times: sense.means.long === 'longer' ? 2 : 1 },
  }
}

/** Words that only lead to a look: "is a bit too", "should be much", "goes by" */
const leadsToLook = (sense: Sense) =>
  !kindOf(sense) &&
  (means(sense, 'bit', 'turn', 'is', 'isNot', 'must', 'enough', 'more', 'into', 'a', 'passes') ||
    isWord(sense, 'not', 'no', 'nothing'))

/**
 * Reads a look with everything that is said about it: "darker", "is a bit too dark", "not bright
 * enough".
 */
export const readLook: Reader = (start, about) => {
  const { senses } = about
  const at = endOf(start, senses, (sense) => !leadsToLook(sense))
  const sense = senses[at]
  const kind = kindOf(sense)
  const to = endOfLook(means(senses[at + 1], 'enough') ? at + 2 : at + 1, about)
  if (!sense || !kind || isOfText(start, to, kind, about)) return undefined
  // "Too dark, you can hardly see the lamp"
  const isOfDark = senses.slice(0, start).some((each) => each.means.tone === 'dark')
  if (isOfDark && means(sense, 'complaint') && kind === 'near')
    return { to, says: [{ is: 'talk' }] }
  // "Till Sunday night"
  if (sense.plain === 'night' && means(senses[at - 1], 'weekday'))
    return { to, says: [{ is: 'talk' }] }
  // "Calmer light" does not ask for a slower film.
  if (kind === 'pace' && /^(?:light|lighting|colou?rs?)$/.test(senses[to - 1]?.plain ?? ''))
    return { to, says: [{ is: 'unknown' }] }
  // "The lamp should be a square picture"
  const isOfThing = senses.slice(start, at).some((lead) => means(lead, 'a'))
  if (isOfThing && means(senses[to], 'media')) return undefined
  // "At the top of a mountain"
  const isElsewhere = kind === 'place' && isWord(senses[to], 'of')
  if (isElsewhere && !means(senses[to + 2], 'media')) return undefined

  const opinion = opinionOf(start, at, about)
  const said = LOOK_WISHES[sense.means[kind] ?? '']
  const isPlain = opinion === 'wanted' && (kind === 'long' || means(sense, 'filler'))
  const length = isPlain ? lengthOf(sense, about) : undefined
  if (length) return { to, says: [length] }
  // "It is for Facebook, so not vertical"
  const isNot = about.isNew && senses.slice(start, at).some((lead) => isWord(lead, 'not'))
  if (isNot && kind === 'shape') return { to, says: [{ is: 'talk', not: said?.wishes.shape }] }
  const meant = opinion === 'too much' ? LOOK_WISHES[said?.opposite ?? ''] : said
  if (!meant || isPlain || opinion === 'fine') return { to, says: [{ is: 'talk' }] }
  const { wishes, stretch } = meant
  const isPurpose = sense.plain.startsWith('for ')
  return {
    to: endOfOther(to, about),
    says: [{ is: 'wish', wishes, ...(stretch && { stretch }), ...(isPurpose && { isPurpose }) }],
  }
}

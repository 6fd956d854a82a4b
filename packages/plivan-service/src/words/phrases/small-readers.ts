import { COUNT_MAX } from '../../orders/job.ts'
import type { Kind } from '../lexicon.ts'
import type { Reader } from '../pieces.ts'
import { isPause, isStop, means, type Sense, isWord } from '../senses.ts'
import { isBehindOf } from '../thing/thing-words.ts'
import { endOf } from './clauses.ts'
import { readOffer } from './read-offer.ts'
import { isMissed } from './remarks.ts'

/** "£5 or 3 for £12" tells both. Any other "or" leaves something open. */
export const readOrDeal: Reader = (at, about) =>
  about.senses[at]?.plain === 'or' && readOffer(at + 1, about)
    ? { to: at + 1, says: [{ is: 'talk' }] }
    : undefined

/** "A video with and without music" wants both. */
export const readBothWays: Reader = (at, { senses }) => {
  const words = senses.slice(at, at + 3).map(({ plain }) => plain)
  const last = senses[at + 3]
  if (words.join(' ') !== 'with and without' || !means(last, 'sound', 'text')) return undefined
  const other = { is: 'thing' as const, thing: { slugs: [], count: 1 } }
  return means(last, 'sound')
    ? { to: at + 4, says: [other, { is: 'wish', wishes: { music: null } }] }
    : { to: at + 4, says: [other, { is: 'line', line: { do: 'clear' } }] }
}

/** "Another background" and "other words" are for others to follow. */
export const readOther: Reader = (at, { senses }) => {
  const isOther =
    means(senses[at], 'more', 'other', 'same') ||
    isWord(senses[at], 'new', 'different', 'change', 'replace')
  let next = at + 1
  while (means(senses[next], 'the') || senses[next]?.plain === 'new') next += 1
  const behind = senses.slice(next + 1, next + 9)
  const end = behind.findIndex((sense) => isStop(sense) && sense.plain !== ':')
  // "Change the headline to “Good night”", "one more line that says “Order today”"
  const isTold =
    means(behind[0], 'into') ||
    behind.slice(0, end < 0 ? undefined : end).some(({ is }) => is === 'quote')
  if (!isOther || !means(senses[next], 'whole', 'text') || isTold) return undefined
  // "New text: Happy New Year" lacks the quotation marks.
  const isColon = means(senses[next], 'text') && behind[0]?.plain === ':'
  const words = senses.findIndex((sense, place) => place > next + 1 && !isPause(sense))
  return isColon && words > 0 && senses[words]?.is !== 'quote'
    ? { to: endOf(words, senses, isStop), says: [{ is: 'unknown' }] }
    : { to: next + 1, says: [{ is: 'talk' }] }
}

/** What nobody would have put there asks for nothing: "no people", "without a logo" */
export const readAbsent: Reader = (at, { senses }) => {
  if (!means(senses[at], 'refuse')) return undefined
  let next = at + 1
  while (means(senses[next], 'the', 'a') || senses[next]?.plain === 'any') next += 1
  if (means(senses[next], 'absent')) return { to: next + 1, says: [{ is: 'talk' }] }
  // "Remove the background"
  const isRemoved = isWord(senses[at], 'remove', 'delete', 'erase', 'take out')
  return isRemoved && means(senses[next], 'whole')
    ? { to: next + 1, says: [{ is: 'unknown' }] }
    : undefined
}

/** "No words", "the text off" */
export const readNoWords: Reader = (at, about) => {
  const { senses } = about
  const isRefused = means(senses[at], 'refuse') && !means(senses[at], 'dislike')
  let next = isRefused ? at + 1 : at
  while (means(senses[next], 'the', 'a') || isWord(senses[next], 'any', 'all')) next += 1
  // "Write nothing on it", "don't write anything"
  const isNothing = means(senses[at], 'say') && senses[at + 1]?.plain === 'nothing'
  const isNotWritten = /^(?:don't|do not|dont) (?:write|put|add)$/.test(senses[at]?.plain ?? '')
  if (isNothing || (isNotWritten && senses[at + 1]?.plain === 'anything'))
    return { to: at + 2, says: [{ is: 'line', line: { do: 'clear' } }] }
  const nth = senses[next]?.means.nth
  if (isRefused && nth && means(senses[next + 1], 'text'))
    return {
      to: next + 2,
      says: [{ is: 'line', line: { do: 'remove', nth: Number(nth) - (Number(nth) > 0 ? 1 : 0) } }],
    }
  // "Lose the line “Good morning”"
  if (!means(senses[next], 'text') || senses[next + 1]?.is === 'quote') return undefined
  // "Don't put the text at the top" leaves it where it is.
  if (isRefused && means(senses[next + 1], 'place')) return { to: next + 2, says: [{ is: 'talk' }] }
  const isOff = means(senses[next + 1], 'out')
  if (!isRefused && !isOff) return undefined
  if (isMissed(at, about)) return { to: next + 1, says: [{ is: 'talk' }] }
  return { to: next + (isOff ? 2 : 1), says: [{ is: 'line', line: { do: 'clear' } }] }
}

/** Whether a name has several words, such as "Fluted vase" */
const isWhole = (sense?: Sense) => sense?.plain.includes(' ') ?? false

export const readProduct: Reader = (at, { senses, isNew }) => {
  const sense = senses[at]
  if (sense?.is !== 'product') return undefined
  // "The mug" of several: somebody has to ask which.
  const isEach =
    means(senses[at - 1], 'each') ||
    means(senses[at - 2], 'each') ||
    senses[at - 1]?.plain === 'both'
  if (sense.slugs.length > 1 && !isEach) return { to: at + 1, says: [{ is: 'unknown' }] }
  // "The Fluted vase lamp" is the vase, and "mug lamp and vase" are three.
  let to = at + 1
  const isNamed = (next?: Sense) => sense.plain === '*' || (isWhole(sense) && !isWhole(next))
  while (senses[to]?.is === 'product' && isNamed(senses[to])) to += 1
  const { slugs } = senses.slice(at, to).find((each) => each.slugs.length === 1) ?? sense
  // "The mug one"
  const isAny = sense.isOtherNumber && means(senses[at - 1], 'eachOf')
  const isOne =
    senses[to]?.plain === 'one' &&
    !means(senses[to + 1], 'seconds', 'more', 'media') &&
    !(isNew && isBehindOf(at, senses))
  return { to: isOne ? to + 1 : to, says: [{ is: 'product', slugs: isAny ? [] : slugs }] }
}

/** "As a gift" tells what a product is good for. "The same, but as a gift" wants to see one. */
export const readGift: Reader = (at, { senses, isNew }) =>
  isNew && senses[at - 1]?.plain !== 'but' && means(senses[at], 'gift')
    ? { to: at + 1, says: [{ is: 'talk' }] }
    : undefined

/** "Each of my products" */
export const readIt: Reader = (at, { senses }) =>
  means(senses[at], 'it') ? { to: at + 1, says: [{ is: 'it' }] } : undefined

export const readStock: Reader = (at, { senses, stock }) => {
  if (!means(senses[at], 'stock')) return undefined
  // Of more than are made at once, one is asked for.
  const says = stock.length > COUNT_MAX ? [[]] : stock.map((slug) => [slug])
  return { to: at + 1, says: says.map((slugs) => ({ is: 'product', slugs })) }
}

/** "Leave the size out" */
export const readLeftOut: Reader = (at, { senses }) => {
  if (senses[at]?.plain !== 'leave') return undefined
  const end = endOf(at, senses, (sense) => isPause(sense) || sense.plain === 'out')
  const between = senses.slice(at + 1, end)
  const isOther =
    between.length > 0 && between.every((sense) => means(sense, 'filler', 'the', 'whole'))
  return isOther && senses[end]?.plain === 'out'
    ? { to: end + 1, says: [{ is: 'unknown' }] }
    : undefined
}

const TALKS: readonly Kind[] = [
  'filler',
  'enough',
  'courtesy',
  'want',
  'bad',
  'anew',
  'dislike',
  'is',
  'must',
  'the',
  'a',
  'whole',
  'text',
  'sound',
  'love',
  'thing',
  'given',
  'eachOf',
  'versions',
  'tooMany',
  'bit',
  'some',
  'long',
  'say',
  'same',
  'who',
  'media',
  'because',
  'chat',
]
export const readFiller: Reader = (at, { senses }) =>
  means(senses[at], ...TALKS) ||
  // "First a video, then a picture"
  (means(senses[at], 'nth') && means(senses[at + 1], 'a', 'the', 'make')) ||
  // "Show two lamps"
  (senses[at]?.is === 'number' && senses[at + 1]?.is === 'product') ||
  senses[at]?.is === 'mark'
    ? { to: at + 1, says: [{ is: 'talk' }] }
    : undefined

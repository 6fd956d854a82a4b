import type { About, Reader, Said } from '../pieces.ts'
import { isPause, isStop, isUnknown, means, type Sense, isWord } from '../senses.ts'
import { beginsOrder, endOf, endOfClause, isClauseStart, thingIn } from './clauses.ts'
import { endOfDay } from './days.ts'
import { readLook } from './read-look.ts'

/** What was orders nothing: "I posted 3 videos last month". */
const PAST = /^(?:was|were|did|had|went|sold|bought|made|got|took|been|saw|came|\p{L}{2,}ed)$/u

/** Whoever speaks of these wants something. */
const tellsWish = (sense: Sense) =>
  ['money', 'percent', 'quote'].includes(sense.is) ||
  means(sense, 'occasion', 'deal', 'sale', 'sound')

/** "We sell mugs and lamps.", "The mug did great!", "I posted 3 videos last month" */
export const readStory: Reader = (start, about) => {
  const { senses, isNew, isPriced } = about
  if (!isNew || !about.isOrder || !isClauseStart(start, senses)) return undefined
  // "We sell the mug, the lamp and the vase", but not "the lamp did great, two more like it"
  const all = endOf(start, senses, isStop)
  const isOrder = senses
    .slice(start, all)
    .some((sense) => means(sense, 'media', 'more') || sense.is === 'number')
  const end = isOrder ? endOfClause(start, senses) : all
  const sentence = senses.slice(start, end)
  const isTold = sentence.some(({ plain }) => PAST.test(plain))
  const isMade = sentence.some((sense) => means(sense, 'media'))
  const isWish =
    (isPriced && sentence.some(({ is }) => is === 'number')) ||
    sentence.some((sense) => means(sense, 'want', 'must') || tellsWish(sense))
  // "The shop is quiet, so please make a video"
  const behind = isPause(senses[end]) ? end + 1 : end
  const isReason = senses[behind]?.plain.startsWith('so') && beginsOrder(behind, senses)
  if (!(isReason || beginsStory(start, about, isTold)) || isWish || (isMade && !isTold))
    return undefined
  const named = sentence.filter(({ slugs }) => slugs.length > 0)
  // "My last video was too dark" wants a brighter one.
  const fault = sentence.findIndex(({ plain }) => plain === 'too')
  const wish = fault >= 0 ? readLook(start + fault, { ...about, isNew: false })?.says : undefined
  if (wish) return { to: end, says: wish.filter((said) => said.is === 'wish' && !said.stretch) }
  const says: Said[] =
    named.length > 0 ? named.map(({ slugs }) => ({ is: 'mention', slugs })) : [{ is: 'talk' }]
  return { to: end, says }
}

/**
 * What the shop does, and what was, orders nothing: "We sell mugs", "the mug did great". "It stands on a beach"
 * and "the background is a forest" say how something shall look.
 */
function beginsStory(start: number, { senses }: About, isTold: boolean) {
  const begin = endOf(
    start,
    senses,
    (sense) => means(sense, 'chat') || (!means(sense, 'courtesy', 'and') && sense.plain !== ','),
  )
  // "On 3 June we open"
  const at = endOfDay(senses[begin]?.plain === 'on' ? begin + 1 : begin, senses) ?? begin
  const [first, second] = senses.slice(at, at + 2)
  if (means(first, 'correct')) return false
  if (means(first, 'chat')) return true
  const isUs =
    /^(?:i|we)\b/.test(first?.plain ?? '') ||
    (means(first, 'who') && /^(?:my|our)\b/.test(first?.plain ?? ''))
  const isSeen = isWord(second, 'see', 'look', 'watch')
  if (isUs) return !isSeen
  // "This is Anna from the pottery", "Tom here"
  if (first?.plain === 'this is' && isUnknown(second)) return true
  if (isUnknown(first) && second?.plain === 'here') return true
  // "Our website is new" and "my niece helps me", but not "my colours are blue and white"
  const isOurs = isWord(first, 'my', 'our') && second !== undefined
  const isVerb = (sense: Sense) => means(sense, 'is') || /\p{L}(?:s|ed|ing)$/u.test(sense.plain)
  const clause = senses.slice(at + 2, endOfClause(at, senses))
  if (isOurs && (isUnknown(second) || means(second, 'filler')) && clause.some(isVerb)) return true
  return isTold && (first?.plain === 'you' || means(first, 'who', 'thing', 'the'))
}

/** "I'm thinking two videos", "put me down for a picture": whatever leads to an order says nothing of it. */
export const readOpening: Reader = (start, { senses, isNew }) => {
  const first = senses[start]
  if (!isNew || !isClauseStart(start, senses)) return undefined
  if (!means(first, 'who', 'chat', 'want', 'thing', 'filler', 'courtesy', 'love')) return undefined
  const thing = thingIn(start, senses)
  if (thing === undefined) return undefined
  const opening = senses.slice(start, thing)
  const isOther = (sense: Sense) =>
    sense.is !== 'word' ||
    tellsWish(sense) ||
    means(
      sense,
      'media',
      'shape',
      'also',
      'instead',
      'refuse',
      'change',
      'each',
      'all',
      'in',
      'and',
    )
  const isChat = (sense: Sense) => isUnknown(sense) || means(sense, 'chat', 'mood')
  return opening.some(isChat) && !opening.some(isOther)
    ? { to: thing, says: [{ is: 'talk' }] }
    : undefined
}

/** "A video would be a start" */
export const readPraiseBehind: Reader = (start, { senses, isNew }) => {
  if (!isNew || !/^(?:would|will|might|could)\b/.test(senses[start]?.plain ?? '')) return undefined
  const end = endOf(start, senses, isPause)
  const words = senses.slice(start + 1, end)
  const isChat = (sense: Sense) =>
    isUnknown(sense) || means(sense, 'filler', 'a', 'the', 'is', 'bit', 'courtesy', 'thing')
  const isLook = (sense: Sense) => means(sense, 'tone', 'pace', 'shape', 'near', 'size', 'in')
  return words.length > 0 && words.length < 6 && words.every(isChat) && !words.some(isLook)
    ? { to: end, says: [{ is: 'talk' }] }
    : undefined
}

import type { Kind } from '../lexicon.ts'
import type { About } from '../pieces.ts'
import { isUnknown, means, type Sense, isWord } from '../senses.ts'

/** Whoever uses one of these wants something to happen. */
const ORDERS: readonly Kind[] = ['want', 'must', 'refuse', 'also', 'instead', 'change']
/** They are part of a video or picture. */
const PARTS: readonly Kind[] = ['media', 'sound', 'text', 'price', 'whole', 'place', 'absent']
const TIMES: readonly Kind[] = ['earlier', 'soon', 'weekday', 'month']
const LOOKS: readonly Kind[] = ['shape', 'tone', 'pace', 'near', 'size', 'long', 'mood']

const has = (part: readonly Sense[], ...kinds: Kind[]) =>
  part.some((sense) => means(sense, ...kinds))

/**
 * Whether a part of a sentence only tells something: who somebody is, what happened, how business goes, what others
 * think. That depends on whom it speaks of, whether it is over, and what it holds of a video or picture.
 */
export function isTold(part: readonly Sense[], about: About) {
  // "Not sure about the third one" speaks of that one.
  if (has(part, 'unsure')) return about.isNew || !holdsResult(part)
  if (asks(part) || tellsOffer(part, about)) return false
  const { subject, rest } = spokenOf(part)
  const isOfPeople = means(subject, 'who') || (about.isNew && means(subject, 'love'))
  const isOfLife =
    means(subject, 'chat', 'life') || (isWord(subject, "it's", 'it', 'this') && has(part, 'life'))
  // Of a finished result, only its success is told, or "the boxes came in today". What else is said of it may find
  // fault.
  const isElsewhere = isPast(rest) && has(part, 'earlier', 'soon', 'weekday')
  const isOfProduct =
    (about.isNew || has(part, 'success') || isElsewhere) &&
    (subject?.is === 'product' || means(subject, 'media', 'nth'))
  // "I posted 3 videos last month", "we already have a picture", "my neighbour thinks wide videos are nicer"
  if (holdsResult(part))
    return isDone(part) ? isOfPeople || isOfProduct : isOfPeople && has(part, 'view')
  // "We have a small studio", but not "my wife likes it dark"
  if (has(part, ...LOOKS)) return isOfLife || (isOfPeople && !has(part, 'view'))
  // "The supplier delivered", but "the handle disappeared" speaks of what was made.
  const isOver = about.isNew && (isUnknown(subject) || means(subject, 'thing')) && isPast(rest)
  return isOfPeople || isOfLife || isOver || (isOfProduct && (has(part, 'success') || isElsewhere))
}

/** "The second one" is a result, and "a second shop" is none. "Beside it" is a place in one. */
const holdsResult = (part: readonly Sense[]) =>
  part.some(
    (sense, at) =>
      (means(sense, ...PARTS) && !means(sense, 'who')) ||
      (means(sense, 'nth', 'other') && means(part[at - 1], 'the')) ||
      (means(sense, 'in', 'into') && isWord(part[at + 1], 'it')),
  )

/** "We want flowers", but neither "a journalist wants to write about us" nor "we want more customers in Berlin" */
function asks(part: readonly Sense[]) {
  if (means(part[0], 'make', 'condition') || has(part, 'missed')) return true
  const order = part.findIndex((sense) => means(sense, ...ORDERS))
  if (order < 0 || has(part, 'success', 'chat')) return false
  const isOfThing = means(part[order], 'must') && !has(part, 'who')
  const isWanted = (sense: Sense) =>
    isUnknown(sense) || sense.is !== 'word' || means(sense, ...PARTS, ...LOOKS)
  return isOfThing || part.slice(order + 1).some(isWanted)
}

/** Whom or what a part tells something of: "my wife" in "yesterday my wife picked it" */
function spokenOf(part: readonly Sense[]): { subject?: Sense; rest: readonly Sense[] } {
  const first = part.findIndex(
    (sense, at) =>
      !means(sense, 'the', 'and', 'courtesy', ...TIMES) &&
      sense.plain !== 'new' &&
      // "The last ads were for the lamp"
      !(sense.plain === 'last' && means(part[at + 1], 'media')),
  )
  // "The lamp video"
  const at = part[first]?.is === 'product' && means(part[first + 1], 'media') ? first + 1 : first
  const rest = part.slice(at + 1)
  const subject = part[at]
  const [verb] = rest
  const isMe = /^(?:i|we|you did)\b|'(?:m|re|s|ve)$/.test(subject?.plain ?? '')
  if (isMe || means(subject, 'chat')) return { subject, rest }
  // "People dancing", "summer mugs" and "rain on the window" want to see some, and "people can rent it" tells of an ad.
  const isShown =
    !verb ||
    verb.is === 'product' ||
    means(verb, 'in', 'life', ...PARTS, ...LOOKS) ||
    /^(?:with|can)$|ing$/.test(verb.plain)
  return isShown ? { rest } : { subject, rest }
}

const isDone = (part: readonly Sense[]) =>
  isPast(part) || part.some(({ plain }) => plain === 'already')

/** "The supplier delivered", but neither "a blue glazed vase" nor "a vase filled with roses" */
const isPast = (part: readonly Sense[]) =>
  part.some(
    (sense, at) =>
      (means(sense, 'past') || /\p{L}{2}[^e]ed$/u.test(sense.plain)) &&
      !isWord(sense, 'called', 'named') &&
      part[at + 1]?.is !== 'product' &&
      !(sense.plain.endsWith('ed') && means(part[at + 1], 'in', 'of', 'with')),
  )

/** An offer counts unless it is over: "last year we had 20% off" */
const tellsOffer = (part: readonly Sense[], { isPriced }: About) =>
  part.some(
    (sense) =>
      ['money', 'percent', 'quote'].includes(sense.is) ||
      (isPriced && sense.is === 'number') ||
      means(sense, 'occasion', 'deal', 'sale'),
  ) && !(isPast(part) && has(part, 'earlier'))

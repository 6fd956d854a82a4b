import type { Kind } from '../lexicon.ts'
import type { About } from '../pieces.ts'
import { isUnknown, means, type Sense, isWord } from '../senses.ts'
import { endOf } from './clauses.ts'

/** Words that ask for something */
const ORDERS: readonly Kind[] = ['want', 'must', 'refuse', 'also', 'instead', 'change']
/** Parts of a video or picture */
const PARTS: readonly Kind[] = ['media', 'sound', 'text', 'price', 'whole', 'place', 'absent']
const TIMES: readonly Kind[] = ['earlier', 'soon', 'weekday', 'month', 'occasion', 'festival']
const LOOKS: readonly Kind[] = ['shape', 'tone', 'pace', 'near', 'size', 'long', 'mood']

const has = (part: readonly Sense[], ...kinds: Kind[]) =>
  part.some((sense) => means(sense, ...kinds))

/**
 * Whether a clause is only a statement: who a person is, what happened, how business is, what
 * others think. This depends on its subject, on its tense, and on whether it mentions a video or
 * picture.
 */
export function onlyTells(part: readonly Sense[], about: About) {
  // "Not sure about the third one" is about a result.
  if (has(part, 'unsure')) return about.isNew || !holdsResult(part)
  if (refersToEarlierResult(part, about)) return true
  if (asks(part, about)) return false
  if (about.isNew && isHabit(part)) return true
  if (tellsOffer(part, about)) return false
  if (part.some(isNextTime) && !holdsResult(part) && !has(part, ...LOOKS)) return true
  const { subject, rest } = spokenOf(part)
  const isOfPeople =
    means(subject, 'who') || (about.isNew && (means(subject, 'love') || isWord(subject, 'you')))
  const isOfLife =
    means(subject, 'chat', 'life') || (isWord(subject, "it's", 'it', 'this') && has(part, 'life'))
  // A remark about a finished result may be a complaint, unless it is about its success or about
  // something else in the past, as in "the boxes came in today".
  const isElsewhere = isPast(rest) && (has(part, 'earlier', 'soon', 'weekday') || isOldOne(part))
  const isOfProduct =
    (about.isNew || has(part, 'success') || isElsewhere) &&
    (subject?.is === 'product' || means(subject, 'media', 'nth'))
  // "I posted 3 videos last month", "we already have a picture"
  if (holdsResult(part) && isDone(part)) return isOfPeople || isOfProduct
  // "My sister makes videos", "I think wide videos are nicer"
  if (holdsResult(part)) return isOfPeople && (has(part, 'view') || !isMe(subject))
  // "We have a small studio", but not "my wife likes it dark"
  if (has(part, ...LOOKS)) return isOfLife || (isOfPeople && !has(part, 'view'))
  // In a first request, "the supplier delivered" is only a statement. Later, "the handle
  // disappeared" is about a result.
  const isOver = about.isNew && (isUnknown(subject) || means(subject, 'thing')) && isPast(rest)
  return isOfPeople || isOfLife || isOver || (isOfProduct && (has(part, 'success') || isElsewhere))
}

/**
 * "The teapot video was too long" is about an earlier video if only the mug is planned, unlike "…
 * was missing".
 */
function refersToEarlierResult(part: readonly Sense[], { shown }: About) {
  const at = part.findIndex(({ is }) => is === 'product')
  const rest = part.slice(at + 2)
  // "The teapot video looked dark with the music", but not "teapot video with relaxed music"
  const verb = rest.slice(0, endOf(0, rest, (sense) => means(sense, 'with', 'in')) + 1)
  // "A teapot video that feels relaxed"
  const isOver = has(rest, 'past') || (isPast(verb) && !has(part.slice(0, at), 'a'))
  return (
    at >= 0 &&
    shown.length > 0 &&
    (means(part[at + 1], 'media') || isWord(part[at + 1], 'one')) &&
    !part[at]?.slugs.some((slug) => shown.includes(slug)) &&
    isOver &&
    has(rest, ...LOOKS, 'bad', 'success')
  )
}

/** "Next month the vase", but not "the vase for next month" */
const isNextTime = (sense: Sense, at: number, part: readonly Sense[]) =>
  /^next (?:week|month|year|time)$/.test(sense.plain) && !isWord(part[at - 1], 'for')

/** "The second one" is a result, but "a second shop" is not. "Beside it" is a place in a result. */
const holdsResult = (part: readonly Sense[]) =>
  part.some(
    (sense, at) =>
      (means(sense, ...PARTS) && !means(sense, 'who')) ||
      (means(sense, 'nth', 'other') && means(part[at - 1], 'the')) ||
      (means(sense, 'in', 'into') && isWord(part[at + 1], 'it')),
  )

/**
 * "We want flowers", but neither "a journalist wants to write about us" nor "we want more customers
 * in Berlin"
 */
function asks(part: readonly Sense[], { isNew }: About) {
  if (means(part[0], 'make', 'condition') || (!isNew && has(part, 'missed'))) return true
  // "Too dark" is not an order.
  const order = part.findIndex((sense) => means(sense, ...ORDERS) && sense.plain !== 'too')
  if (order < 0 || has(part, 'success', 'chat')) return false
  const isOfThing = means(part[order], 'must') && !has(part, 'who')
  const isWanted = (sense: Sense) =>
    isUnknown(sense) || sense.is !== 'word' || means(sense, ...PARTS, ...LOOKS)
  return isOfThing || part.slice(order + 1).some(isWanted)
}

/** "The café next door posts a video every day", "the agency in town takes $500 for one film" */
const isHabit = ([whose, who, ...rest]: readonly Sense[]) =>
  means(whose, 'the', 'a') &&
  isUnknown(who) &&
  has(rest, 'media') &&
  rest.some((sense, at) => isWord(sense, ...HABITS) && !isWord(rest[at - 1], 'that', 'which'))
const HABITS = ['makes', 'does', 'has', 'posts', 'films', 'uses', 'shares', 'takes', 'charges']

/** Returns the subject of a clause: "my wife" in "yesterday my wife picked it" */
function spokenOf(part: readonly Sense[]): { subject?: Sense; rest: readonly Sense[] } {
  const first = part.findIndex(
    (sense, at) =>
      !means(sense, 'the', 'and', 'courtesy', 'in', ...TIMES) &&
      // "In summer nobody buys them"
      !(means(sense, 'life') && means(part[at - 1], 'in')) &&
      !isWord(sense, 'new', 'now', 'before', 'after', 'during', 'of') &&
      // "Two of my friends"
      sense.is !== 'number' &&
      // "The last ads were for the lamp"
      !(sense.plain === 'last' && means(part[at + 1], 'media')),
  )
  // "The lamp video"
  const at = part[first]?.is === 'product' && means(part[first + 1], 'media') ? first + 1 : first
  const rest = part.slice(at + 1)
  const subject = part[at]
  // "Everybody in my family likes it", "the video from last month was good"
  const verb = means(rest[0], 'in', 'of')
    ? rest.find((sense) => means(sense, 'is', 'view', 'past'))
    : rest[0]
  if (isMe(subject) || means(subject, 'chat')) return { subject, rest }
  // "People dancing", "summer mugs" and "rain on the window" describe what to show, and "people can
  // rent it" is a message for the ad.
  const isShown =
    !verb ||
    verb.is === 'product' ||
    means(verb, 'in', 'life', ...PARTS, ...LOOKS) ||
    /^(?:with|can)$|ing$/.test(verb.plain)
  return isShown ? { rest } : { subject, rest }
}

/**
 * "My photos are too blue" is about old photos if the order comes later. "The video is for my page"
 * is not.
 */
export function refersToOldMedia(part: readonly Sense[]) {
  const { subject, rest } = spokenOf(part)
  const is = rest.findIndex((sense) => means(sense, 'is'))
  return means(subject, 'media') && is >= 0 && !means(rest[is + 1], 'of') && !has(part, 'must')
}

const isMe = (subject?: Sense) =>
  /^(?:i|we|you|you did)\b|'(?:m|re|s|ve)$/.test(subject?.plain ?? '')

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

/** "My last video was 30 seconds" is about a video from before the chat. */
const isOldOne = ([whose, which]: readonly Sense[]) =>
  isWord(whose, 'my', 'our') && isWord(which, 'last', 'old', 'first')

/**
 * An offer counts unless it is in the past: "last year we had 20% off", "before Christmas you made
 * a picture"
 */
function tellsOffer(part: readonly Sense[], { isPriced }: About) {
  const isOver = isPast(part) && has(part, 'earlier', 'media')
  return !isOver && part.some((sense, at) => isOffer(sense, part[at - 1], isPriced))
}

/** "We made $30 more" is not an offer. */
const isOffer = (sense: Sense, last: Sense | undefined, isPriced: boolean) =>
  (sense.is === 'money' && !isWord(last, 'made', 'earned', 'paid', 'spent', 'won', 'lost')) ||
  ['percent', 'quote'].includes(sense.is) ||
  (isPriced && sense.is === 'number') ||
  means(sense, 'occasion', 'deal', 'sale')

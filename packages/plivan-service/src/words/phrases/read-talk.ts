import { limitsNamed } from '../limits.ts'
import type { Reader } from '../pieces.ts'
import { isPause, isStop, isUnknown, means, type Sense, isWord } from '../senses.ts'
import { beginsOrder, endOf, isClauseStart } from './clauses.ts'
import { readQuestion, readTold, readMentions } from './read-told.ts'
import { readPraise } from './remarks.ts'

/** Skips words that ask for nothing: first whole clauses, then additions to an order. */
export const readTalk: Reader = (at, about) =>
  readQuestion(at, about) ??
  readWriting(at, about) ??
  readPraise(at, about) ??
  readAdvice(at, about) ??
  readTold(at, about) ??
  readReason(at, about) ??
  readCondition(at, about) ??
  readLike(at, about) ??
  readCalled(at, about) ??
  readGreeting(at, about) ??
  readAnybody(at, about) ??
  readWhom(at, about)

/**
 * "Write me a newsletter about the lamp" does not order a video of it. Another reply says that
 * newsletters cannot be written here.
 */
const readWriting: Reader = (start, { senses, text }) => {
  if (!isClauseStart(start, senses)) return undefined
  const isNext = (at: number) =>
    means(senses[at], 'and') && senses.slice(at, at + 5).some((sense) => means(sense, 'media'))
  let end = start
  while (!isPause(senses[end]) && !isNext(end)) end += 1
  // "A video of the lamp and a caption" orders the video.
  const film = endOf(start, senses.slice(0, end), isFilm)
  const part = text.slice(senses[start]?.from, senses[film - 1]?.to)
  return film > start && limitsNamed(part).writing ? { to: end, says: [{ is: 'talk' }] } : undefined
}
const isFilm = ({ means: { media } }: Sense) => media === 'video' || media === 'image'

/** "Because my sister loves it", but not "so I need a video" */
const readReason: Reader = (at, about) => {
  const { senses } = about
  // "One is for my shop, so that one has to be wide"
  const isThatOne = senses[at]?.plain === 'so that' && senses[at + 1]?.plain === 'one'
  if (!means(senses[at], 'because') || isThatOne || beginsOrder(at, senses)) return undefined
  const to = endOfReason(at + 1, senses)
  // "Since the lamp sells so well, two videos of it"
  return isStop(senses[at - 1])
    ? readMentions(senses.slice(at, to), to, about)
    : { to, says: [{ is: 'talk' }] }
}

/**
 * "Because it's dark, cold and wet" is one reason, but in "since it rains, a video" an order
 * follows the comma.
 */
function endOfReason(start: number, senses: readonly Sense[]) {
  const pause = endOf(start, senses, isPause)
  const stop = endOf(start, senses, isStop)
  const isOrder = senses.slice(pause, stop).some(
    (sense) =>
      sense.is === 'quote' ||
      // "So I can see which sells better, one warm and one cool"
      sense.plain === 'one' ||
      means(sense, 'media', 'want', 'shape', 'sound'),
  )
  return isOrder ? pause : stop
}

/**
 * A condition such as "brighter, if the wax still shines" cannot be followed here. "If it isn't too
 * much trouble" is only polite.
 */
const readCondition: Reader = (at, { senses }) => {
  if (!isWord(senses[at], 'if', 'unless', 'whether')) return undefined
  const to = endOf(at + 1, senses, isPause)
  const isPolite = senses
    .slice(at + 1, to)
    .every((sense) =>
      means(sense, 'filler', 'courtesy', 'thing', 'is', 'isNot', 'turn', 'refuse', 'bit'),
    )
  return { to, says: [{ is: isPolite ? 'talk' : 'unknown' }] }
}

/** "Like the one for the lamp" names an example and orders nothing. */
const readLike: Reader = (at, { senses, isNew }) => {
  const isLike = senses[at]?.plain === 'like' && !means(senses[at - 1], 'want', 'who', 'love')
  // "Make it look like its in a spa" asks for a spa.
  if (!isLike || !means(senses[at + 1], 'the') || isWord(senses[at + 1], 'its')) return undefined
  // "Make the second like the first" cannot be followed here.
  const isOfPlan = !isNew && means(senses[at + 2], 'nth', 'other')
  return { to: endOf(at + 1, senses, isPause), says: [{ is: isOfPlan ? 'unknown' : 'talk' }] }
}

/**
 * "Our shop called Fern", "it's called Oat soap": names are read elsewhere. "Called Luna for $18"
 * also gives a price.
 */
const readCalled: Reader = (at, { senses, isNew }) =>
  isNew && isWord(senses[at], 'called', 'named') && senses[at + 1]?.is === 'word'
    ? {
        to: endOf(
          at + 1,
          senses,
          (sense) => isPause(sense) || isWord(sense, 'for') || sense.is === 'money',
        ),
        says: [{ is: 'talk' }],
      }
    : undefined

/** "Kind regards, Anna Keller" and "Thanks, Tom" end a text. */
const readGreeting: Reader = (at, { senses }) => {
  const rest = senses.slice(at + 1)
  const isSigned = rest.length < 5 && rest.every((sense) => isUnknown(sense) || isPause(sense))
  const isBye = means(senses[at], 'bye') && !rest.some((sense) => means(sense, 'media'))
  const isEnd = isBye || (means(senses[at], 'thanks') && isSigned)
  return isEnd ? { to: senses.length, says: [{ is: 'talk' }] } : undefined
}

/**
 * "My husband says three" asks for three, but "my accountant says we must sell more" asks for
 * nothing.
 */
const readAdvice: Reader = (at, { senses, isNew }) =>
  !isNew &&
  /^(?:my|our) /.test(senses[at]?.plain ?? '') &&
  isWord(senses[at + 1], 'says') &&
  !means(senses[at + 2], 'who')
    ? { to: at + 2, says: [{ is: 'talk' }] }
    : undefined

/**
 * "My printer wants it upright" asks for an upright result, even though "printer" is an unknown
 * word.
 */
const readAnybody: Reader = (at, { senses, isNew }) =>
  !isNew &&
  isWord(senses[at], 'my', 'our') &&
  isUnknown(senses[at + 1]) &&
  isWord(senses[at + 2], 'wants', 'prefers', 'asks for', 'says', 'thinks', 'likes')
    ? { to: at + 2, says: [{ is: 'talk' }] }
    : undefined

/** "For people who sleep in tents", "for my mum", "for the first dark evenings" */
const readWhom: Reader = (start, { senses }) => {
  // "It’s going on our newsletter tomorrow"
  if (means(senses[start], 'shownAt'))
    return { to: endOf(start, senses, isPause), says: [{ is: 'talk' }] }
  // "The same for my oven mitt" names a product.
  if (senses[start]?.plain !== 'for' || means(senses[start - 1], 'same')) return undefined
  const end = endOf(
    start + 1,
    senses,
    (sense) =>
      isPause(sense) ||
      means(sense, 'with', 'and', 'say', 'media', 'price', 'deal', 'language', 'weekday', 'soon') ||
      isWord(sense, 'on', 'i', 'we') ||
      ['money', 'percent', 'quote'].includes(sense.is),
  )
  const whom = senses.slice(start + 1, end)
  // "For my winter yoga course" names a product that the shop lists under another name, and "for
  // Easter" an occasion.
  const isPerson = means(
    whom.find((sense) => !means(sense, 'the', 'a', 'all', 'filler')),
    'who',
  )
  const isOther =
    !isPerson &&
    whom.some(
      (sense) => sense.is === 'product' || means(sense, 'occasion', 'festival', 'seconds', 'each'),
    )
  const isWhom = whom.some((sense) => means(sense, 'who', 'crowd', 'sale') || isUnknown(sense))
  return isWhom && !isOther ? { to: end, says: [{ is: 'talk' }] } : undefined
}

import type { About, Reader } from '../pieces.ts'
import { isPause, isStop, means, type Sense, isWord } from '../senses.ts'
import { endOfDay } from './days.ts'
import { written } from './offer-as-written.ts'
import { tellsOffer, tellsSaving } from './offer-words.ts'

const isLead = (sense?: Sense) =>
  means(sense, 'until', 'ends', 'only') || isWord(sense, 'on', 'in', 'from', 'this', 'by', 'before')

/**
 * Reads how long an offer is valid. "I need it by Friday" and "a video till the 24th" are not about
 * an offer.
 */
export const readUntil: Reader = (start, about) => {
  const { senses, text } = about
  // "We have a sale on Saturday"
  const isSale = means(senses[start], 'sale')
  let at = isSale ? start + 1 : start
  while (isLead(senses[at])) at += 1
  // "Until Christmas"
  const isOccasion = means(senses[at], 'occasion') && means(senses[at - 1], 'until', 'ends')
  const day = isOccasion ? at + 1 : endOfDays(at, senses)
  // "Sale! Everything half price"
  if (isSale && day === undefined && tellsSaving(senses)) return { to: at, says: [{ is: 'talk' }] }
  // "July 4 video", "January sale"
  if (day === undefined || means(senses[day], 'media', 'sale')) return undefined
  const led = senses.slice(start, at)
  const isUntil = led.some((sense) => means(sense, 'until', 'ends'))
  const isTerm = isUntil || led.some((sense) => means(sense, 'only'))
  const isOffer = isSale || (isTerm && isAlone(start, day, senses)) || means(led[0], 'ends')
  const isFestival = means(senses[at], 'festival')
  const until = written(senses[isSale ? start + 1 : start], senses[day - 1], text)
  const isMeant = isTerm || !(isFestival || isNeeded(start, senses))
  if (isOffer || (isMeant && isOfOffer(start, about)))
    return { to: day, says: [{ is: 'offer', offer: { until } }] }
  // Publishing cannot be scheduled for a certain day here.
  const isLeft = (isUntil || isPublished(start, senses)) && !isNeeded(start, senses)
  return { to: day, says: [{ is: isLeft || isFestival ? 'unknown' : 'talk' }] }
}

/** "Saturday and Sunday", "from Monday to Friday" */
function endOfDays(at: number, senses: readonly Sense[]) {
  const first = endOfDay(at, senses)
  if (first === undefined) return undefined
  const isRange = means(senses[first], 'and', 'into', 'until') || isWord(senses[first], '-', '–')
  return (isRange ? endOfDay(first + 1, senses) : undefined) ?? first
}

/** Whether only a day is given, which then belongs to an earlier offer: "Sorry, until Monday" */
const isAlone = (start: number, to: number, senses: readonly Sense[]) =>
  isPause(senses[to]) &&
  senses
    .slice(0, start)
    .every((sense) => means(sense, 'correct', 'courtesy', 'filler', 'and') || isPause(sense))

/**
 * Whether a day belongs to an offer: one in the same sentence, or one in another sentence if the
 * day's own sentence orders nothing.
 */
function isOfOffer(at: number, { senses, hasOffer, isPriced }: About) {
  const from = senses.slice(0, at).findLastIndex(isStop) + 1
  const length = senses.slice(at).findIndex(isStop)
  const sentence = senses.slice(from, length < 0 ? undefined : at + length)
  const isPrice = isPriced && sentence.some(({ is }) => is === 'number')
  const isOfLast = hasOffer && !sentence.some((sense) => means(sense, 'media'))
  return isPrice || isOfLast || tellsOffer(sentence)
}

/** "I need it by Friday", "due Friday" */
const isNeeded = (at: number, senses: readonly Sense[]) =>
  isWord(senses[at], 'by', 'before') ||
  isWord(senses[at - 1], 'by', 'before', 'needed', 'due', 'ready') ||
  senses
    .slice(Math.max(senses.slice(0, at).findLastIndex(isPause) + 1, at - 4), at)
    .some((sense) => means(sense, 'want'))

const PUBLISHES = /^(?:post|publish|upload|send|schedule|start|starts|launch)\b/
/**
 * "Post a video of the mug on Friday", but not "an Instagram post on Friday", nor "something to
 * post on Friday"
 */
const isPublished = (at: number, senses: readonly Sense[]) =>
  senses
    .slice(Math.max(0, at - 12), at)
    .some(
      ({ plain }, place, all) =>
        PUBLISHES.test(plain) &&
        !means(all[place - 1], 'a', 'the') &&
        all[place - 1]?.plain !== 'to',
    )

/** "For our Easter sale", "for Mother’s Day" */
export const readOccasion: Reader = (start, { senses }) => {
  let at = start
  while (
    means(senses[at], 'of', 'purpose', 'the', 'a', 'and') ||
    isWord(senses[at], 'happy', 'merry')
  )
    at += 1
  const occasion = senses[at]?.means.occasion
  if (!occasion) return undefined
  // "Happy New Year!"
  const isGreeting = isWord(senses[at - 1], 'happy', 'merry')
  if (isGreeting) return { to: at + 1, says: [{ is: 'talk' }] }
  const said = { is: 'offer' as const, offer: { occasion } }
  const sale = at + 1
  if (!means(senses[sale], 'sale')) return { to: sale, says: [said] }
  // The name of the day alone says nothing about a sale.
  return tellsSaving(senses)
    ? { to: sale + 1, says: [said] }
    : { to: sale + 1, says: [said, { is: 'unknown', from: sale, to: sale + 1 }] }
}

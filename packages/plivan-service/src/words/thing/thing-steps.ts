import { COUNT_MAX } from '../../orders/job.ts'
import { endOfDay } from '../phrases/days.ts'
import { lengthOf, lookOf } from '../phrases/read-look.ts'
import { readSeconds } from '../phrases/read-seconds.ts'
import type { About, Read, Thing } from '../pieces.ts'
import { isPause, means, type Sense, isWord } from '../senses.ts'
import { mediaOf } from './read-channel.ts'
import {
  endsCount,
  isAdjective,
  isBehindOf,
  isBareBefore,
  isCount,
  isLeftOut,
  isMaterial,
  isNamedBehind,
  isOfOther,
  isPraised,
  isRidOf,
  withSome,
} from './thing-words.ts'

/** A thing while it is read, word by word. */
export interface Reading {
  about: About
  start: number
  at: number
  thing: Thing
  /** Looks, lengths and days that belong to it. */
  beside: Read['says']
  /** Where "two" or "the second" ends, which can stand alone. */
  alone?: { to: number; thing: Thing }
}

/** Reads one word of a thing, or leaves it to the next step. "End" stops before that word. */
export type Step = (
  reading: Reading,
  sense: Sense,
  next: Sense | undefined,
) => 'on' | 'end' | 'none' | Read | undefined

const isOfResult = (next?: Sense) => means(next, 'sound', 'whole', 'text')
const standsAlone = (reading: Reading, more: Partial<Thing> = {}) => {
  reading.alone = { to: reading.at + 1, thing: { ...reading.thing, ...more } }
  return 'on' as const
}
const thingUntil = ({ thing, beside }: Reading, to: number, more: Partial<Thing> = {}): Read => ({
  to,
  says: [{ is: 'thing', thing: { ...thing, ...more } }, ...beside],
})

/** "A 15-second video", and "a July 4 video", which is one */
export const readLengthOrDay: Step = (reading) => {
  const { about, at, beside } = reading
  const seconds = readSeconds(at, about)
  const day = seconds ? undefined : endOfDay(at, about.senses)
  if (seconds) beside.push(...seconds.says)
  else if (day !== undefined && means(about.senses[day], 'media'))
    beside.push({ is: 'unknown', from: at, to: day })
  else return undefined
  reading.at = (seconds?.to ?? day ?? at + 1) - 1
  return 'on'
}

export const readMedia: Step = (reading, sense, next) => {
  if (!means(sense, 'media')) return undefined
  const { about, start, at, thing, beside } = reading
  // "A video of the mug video of the lamp" has a comma too few.
  if (thing.slugs.length > 0 && isBehindOf(start, about.senses) && isBehindOf(at + 2, about.senses))
    return 'none'
  if (isNamedBehind(start, at, about.senses)) return 'none'
  // "Film it outside"
  if (isWord(next, 'it', 'them') && at === start) return 'none'
  const isPraise = !about.isNew && thing.isArticle && isPraised(start, at, about.senses)
  if (isPraise || (thing.slugs.length === 0 && isMaterial(start, at, about)))
    return { to: at + 1, says: [{ is: 'talk' }] }
  // "Wedding photos from €900" are what the shop sells.
  const isSold = next?.plain === 'from' && about.senses[at + 2]?.is === 'money'
  if (isSold && thing.count === undefined && !thing.isArticle) return 'none'
  // "By ad" and "my ads" order none.
  const isNamed =
    thing.isArticle ||
    thing.isMore ||
    thing.count !== undefined ||
    thing.slugs.length + beside.length > 0
  if (sense.means.media === 'ad' && !isNamed) return 'none'
  return thingUntil(reading, at + 1, withSome({ ...thing, media: mediaOf(thing, sense) }, sense))
}

/** "A $25 mug video" */
export const readName: Step = (reading, sense, next) => {
  const { about, start, thing, beside } = reading
  if (sense.is === 'money' && (next?.is === 'product' || means(next, 'media')))
    beside.push({ is: 'offer', offer: { price: sense.value } })
  else if (sense.is === 'product' && thing.slugs.length === 0) thing.slugs = sense.slugs
  else return undefined
  // "4 pictures: 3 mug, 1 lamp", but not "a picture of two mugs"
  const isEnd = isPause(next) || means(next, 'and') || next?.is === 'number'
  const isListed = thing.count !== undefined && !sense.isOtherNumber && isEnd
  return isListed && !means(about.senses[start - 1], 'of', 'with') ? standsAlone(reading) : 'on'
}

export const readCount: Step = (reading, sense, next) => {
  const { about, start, at, thing, beside } = reading
  const behind = about.senses.slice(at + 1, at + 3)
  if (means(sense, 'amount') && thing.count === undefined) {
    thing.count = Number(sense.means.amount)
    return 'on'
  }
  // "Mug x2, lamp x 1"
  const times = sense.plain === 'x' ? next : sense
  if (thing.slugs.length > 0 && /^[x×]/.test(sense.plain) && times?.is === 'number') {
    if (times === next) reading.at += 1
    return standsAlone(reading, { count: Number(times.value), isThe: false })
  }
  if (sense.is !== 'number' || means(sense, 'nth')) return undefined
  if (means(next, 'tooMany') && at === start) return { to: at + 2, says: [{ is: 'talk' }] }
  // "A 3 piece sofa"
  if (thing.isArticle && at === start + 1 && sense.value !== '1') {
    beside.push({ is: 'unknown', from: at, to: at + 1 })
    return 'on'
  }
  // "The mug 2x" counts behind the name.
  if (thing.slugs.length > 0 && sense.plain !== 'one') return 'end'
  // "One square one wide" has a comma too few.
  if (sense.plain === 'one' && beside.length > 0 && lookOf(next)) {
    if (reading.alone) return 'end'
    if (at === start + 1) return 'none'
  }
  if (thing.count !== undefined || !isCount(sense, behind)) return undefined
  // "The square one" names, and "one square" counts.
  const isNoun =
    thing.isThe || (thing.isArticle && at > start + 1) || thing.slugs.length > 0 || thing.isMore
  // "A picture of the lamp one of the mug" and "two pics lamp one vid mug" have a comma too few.
  const isNext = isBehindOf(start, about.senses) || means(next, 'media')
  if (about.isNew && thing.slugs.length > 0 && isNext) return 'none'
  // "Here is a better one" comes with a photo.
  if (isNoun && sense.plain === 'one')
    return means(about.senses[start - 1], 'given') && !isRidOf(start, about.senses)
      ? { to: at + 1, says: [{ is: 'talk' }] }
      : thingUntil(reading, at + 1)
  thing.count = Number(sense.value)
  // "A picture of the mug, and one for a reel"
  if (/^for .*\b(?:reels?|tiktok)$/.test(next?.plain ?? '')) thing.media = 'video'
  if (next?.plain === 'x') reading.at += 1
  const after = about.senses.slice(reading.at + 1, reading.at + 3)
  const isEnd = endsCount(after[0]) || means(after[1], 'seconds')
  const isAlone =
    beside.length === 0 && isEnd && thing.count <= COUNT_MAX && !isOfOther(about.senses[start - 1])
  return isAlone ? standsAlone(reading, { isBare: isBareBefore(after) }) : 'on'
}

/** "Another one", "three versions", "the same" */
export const readMore: Step = (reading, sense, next) => {
  const { at, thing, beside } = reading
  if (means(sense, 'versions')) {
    const isNamed =
      thing.count !== undefined || thing.isMore || thing.isArticle || beside.length > 0
    return isNamed ? thingUntil(reading, at + 1, { isVersions: true }) : 'end'
  }
  if (!means(sense, 'more', 'same')) return undefined
  if (means(sense, 'same')) thing.isSame = true
  else if (isOfResult(next)) return 'none'
  else thing.isMore = true
  // "More than 300 credits"
  return endsCount(next) && next?.plain !== 'than' ? standsAlone(reading) : 'on'
}

/** "The second one", "the others" */
export const readPlace: Step = (reading, sense, next) => {
  const { about, start, at, thing } = reading
  if (means(sense, 'nth') && (thing.isThe || at === start)) {
    // "I sell the last mugs"
    if (next?.isOtherNumber) return 'none'
    // "The first line" stands on a picture.
    const after = about.senses[at + 2]
    const isSome = next?.is === 'number' && isCount(next, about.senses.slice(at + 2, at + 4))
    if (means(next, 'text', 'seconds') || (isSome && means(after, 'text', 'seconds', 'whole')))
      return 'none'
    // "First a video of the mug"
    const isComma = next?.plain === ',' && isPause(about.senses[start - 1])
    const first = isComma ? after : next
    if (!thing.isThe && (means(first, 'a', 'the', 'make') || (isComma && first?.is === 'number')))
      return 'none'
    const place = Number(sense.means.nth)
    thing.nth = place > 0 ? place - 1 : place
    // "The last two"
    if (isSome && next.value !== '1') {
      thing.count = Number(next.value)
      reading.at += 1
    }
    return standsAlone(reading)
  }
  if (!means(sense, 'other')) return undefined
  // "Other music" is of what is there, and "the other mug" is a product.
  if (isOfResult(next) || next?.is === 'product') return 'none'
  thing.isOther = true
  return standsAlone(reading)
}

const isAll = (sense?: Sense) => isWord(sense, 'all', 'both')

/** "A", "the", and "both videos", which are there */
export const readArticle: Step = ({ about, start, at, thing }, sense) => {
  const isFirst = at === start
  if (isFirst && means(sense, 'some', 'a')) thing.isArticle = true
  else if (
    (means(sense, 'the') || isAll(sense)) &&
    (isFirst || (at === start + 1 && isAll(about.senses[start])))
  )
    thing.isThe = true
  else return undefined
  return 'on'
}

/** "A square, shorter Christmas video" */
export const readLooks: Step = ({ about, start, at, beside }, sense, next) => {
  // "Mug video square lamp picture wide"
  if (at === start && means(about.senses[at - 1], 'media') && next?.is === 'product') return 'none'
  const look = lookOf(sense)
  const length = lengthOf(sense, about)
  // "The mug for our story"
  if (sense.plain.startsWith('for ')) return 'end'
  if (length) beside.push(length)
  else if (look) beside.push({ is: 'wish', wishes: look })
  else if (means(sense, 'size')) {
    const times = sense.means.size === 'shorter' ? 2 / 3 : 3 / 2
    beside.push({ is: 'wish', wishes: {}, stretch: { times } })
  } else if (means(sense, 'occasion'))
    beside.push({ is: 'offer', offer: { occasion: sense.means.occasion } })
  else return undefined
  return 'on'
}

export const readRest: Step = (reading, sense) => {
  const { about, start, at, thing, beside } = reading
  const isCounted = thing.count !== undefined || thing.isArticle || thing.isMore
  if (isCounted && isLeftOut(sense, at, about)) {
    beside.push({ is: 'unknown', from: at, to: at + 1 })
    return 'on'
  }
  return at > start && isAdjective(sense) && !isPause(sense) ? 'on' : 'end'
}

export const readAnd =
  (readThing: (start: number, about: About) => Read | undefined): Step =>
  (reading, sense, next) => {
    const { about, at, beside, thing } = reading
    if (!means(sense, 'and') || beside.length === 0) return undefined
    // "A bright and fast video" is one, and "a square and a wide picture" are two.
    if (!means(next, 'a', 'more') && next?.is !== 'number') return 'on'
    const [other, look] = readThing(at + 1, about)?.says ?? []
    // "One square, one wide and a picture of the lamp"
    const isCounted = thing.count !== undefined || thing.isArticle || thing.isMore
    if (!look && (reading.alone || !isCounted)) return 'end'
    return other?.is === 'thing' && (other.thing.media ?? other.thing.isVersions)
      ? thingUntil(reading, at, { media: other.thing.media, isVersions: other.thing.isVersions })
      : 'end'
  }

import { lengthOf, lookOf } from '../phrases/read-look.ts'
import { readSeconds } from '../phrases/read-seconds.ts'
import type { About, Read } from '../pieces.ts'
import { isPause, means } from '../senses.ts'
import { type Step, markPossibleEnd, thingUntil } from './reading.ts'
import { isAdjective, isKept, isLeftOut } from './thing-words.ts'

/** "A 15-second video" */
export const readLength: Step = (reading) => {
  const seconds = readSeconds(reading.at, reading.about)
  if (!seconds) return undefined
  reading.beside.push(...seconds.says)
  reading.at = seconds.to - 1
  return 'on'
}

/** "A $25 mug video" */
export const readName: Step = (reading, sense, next) => {
  const { thing, beside } = reading
  if (sense.is === 'money' && (next?.is === 'product' || means(next, 'media')))
    beside.push({ is: 'offer', offer: { price: sense.value } })
  else if (sense.is === 'product' && thing.slugs.length === 0) thing.slugs = sense.slugs
  else return undefined
  // "4 pictures: 3 mug, 1 lamp"
  const isEnd = isPause(next) || means(next, 'and', 'courtesy', 'because') || next?.is === 'number'
  return isEnd && thing.count !== undefined && !sense.isOtherNumber
    ? markPossibleEnd(reading)
    : 'on'
}

/** "A square, shorter Christmas video" */
export const readLooks: Step = ({ about, beside }, sense) => {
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
    // "Video brighter but keep picture"
    if (means(next, 'media') || isKept(next)) return 'end'
    // "A bright and fast video" means one video, but "a square and a wide picture" means two
    // pictures.
    if (!means(next, 'a', 'more') && next?.is !== 'number') return 'on'
    const [other, look] = readThing(at + 1, about)?.says ?? []
    // "1: darker, and 2: slower"
    if (other?.is === 'thing' && other.thing.nth !== undefined) return 'end'
    // "One square, one wide and a picture of the lamp"
    const isCounted = thing.count !== undefined || thing.isArticle || thing.isMore
    if (!look && (reading.alone || !isCounted)) return 'end'
    return other?.is === 'thing' && (other.thing.media ?? other.thing.isVersions)
      ? thingUntil(reading, at, { media: other.thing.media, isVersions: other.thing.isVersions })
      : 'end'
  }

import { SECONDS_MAX, SECONDS_MIN } from '../../orders/order.ts'
import type { About, Read, Said, Stretch } from '../pieces.ts'
import { isPause, isUnknown, means, type Sense, isWord } from '../senses.ts'

/** "The first 3 seconds" are a part of a film. */
const isPart = (sense?: Sense) =>
  means(sense, 'nth', 'until') || isWord(sense, 'after', 'within', 'every', 'first', 'at')

const wish = (seconds: number): Said[] => [{ is: 'wish', wishes: { seconds: Math.round(seconds) } }]

const stretch = (stretch: Stretch): Said[] => [{ is: 'wish', wishes: {}, stretch }]

type Words = Pick<About, 'senses'>

/** Reads how long a film shall be: "15 seconds", "half a minute", "30 instead of 15 seconds". */
export const readSeconds = (at: number, about: Words): Read | undefined =>
  readPair(at, about) ??
  readDifference(at, about) ??
  readShare(at, about) ??
  readCut(at, about) ??
  readOtherLength(at, about) ??
  readLength(at, about)

/** So many words may stand between "two videos" and their lengths. */
const FAR = 20

/** "Two videos of the mug, 15 and 30 seconds" */
function readPair(at: number, { senses }: Words) {
  if (senses[at]?.is !== 'number') return undefined
  const before = senses.slice(Math.max(0, at - FAR), at)
  const isTwo = before.some(
    ({ is, value }, place) =>
      is === 'number' &&
      value === '2' &&
      before.slice(place, place + 4).some((sense) => means(sense, 'media')),
  )
  if (!isTwo) return undefined
  const and = means(senses[at + 1], 'seconds') ? at + 2 : at + 1
  const [second, unit] = senses.slice(and + 1, and + 3)
  if (!means(senses[and], 'and') || second?.is !== 'number' || !means(unit, 'seconds'))
    return undefined
  const one: Said = { is: 'thing', thing: { slugs: [], count: 1 } }
  const lengths = [senses[at], second].map((sense) => Number(sense?.value) * unitOf(unit))
  return { to: and + 3, says: lengths.flatMap((seconds) => [one, ...wish(seconds)]) }
}

function readLength(at: number, { senses }: Words) {
  const [first, second, third, fourth] = senses.slice(at, at + 4)
  if (isPart(senses[at - 1])) return undefined
  // "Shorter than 10 seconds"
  if (means(first, 'size') && second?.plain === 'than' && means(fourth, 'seconds'))
    return { to: at + 4, says: wish(Number(third?.value) * unitOf(fourth)) }
  const half = first?.plain === 'half' ? (means(second, 'a') ? 2 : 1) : 0
  if (half > 0 && isMinute(senses[at + half])) return { to: at + half + 1, says: wish(30) }
  if (means(first, 'a') && isMinute(second) && !means(third, 'nth'))
    return second?.plain.startsWith('min') ? { to: at + 2, says: wish(60) } : undefined
  // "20 sek" may be money too.
  if (first?.is === 'money' && /^[1-6]?\d ?sek$/.test(first.plain))
    return { to: at + 1, says: wish(Number.parseInt(first.plain, 10)) }
  if (first?.is !== 'number' || first.value.includes(':')) return undefined
  const number = Number(first.value)
  // "A 90s denim jacket"
  if (
    second?.plain === 's' &&
    number >= 50 &&
    number % 10 === 0 &&
    (means(third, 'whole') || isUnknown(third))
  )
    return undefined
  // "It dries in 60 seconds"
  if (senses[at - 1]?.plain === 'in' && isUnknown(senses[at - 2])) return undefined
  // "A 15 and a 30 second video"
  if (means(second, 'and') && means(third, 'a') && fourth?.is === 'number') {
    const unit = senses[at + 4]
    return means(unit, 'seconds') ? { to: at + 1, says: wish(number * unitOf(unit)) } : undefined
  }
  if (means(second, 'seconds')) {
    // "20 seconds instead of 15"
    const isInstead = isWord(third, 'instead of', 'not', 'rather than') && fourth?.is === 'number'
    const isUnit = means(senses[at + 4], 'seconds')
    return { to: at + (isInstead ? (isUnit ? 5 : 4) : 2), says: wish(number * unitOf(second)) }
  }
  // "Between 10 and 15 seconds", "10-15 seconds", and "30 instead of 15 seconds"
  if (third?.is === 'number' && means(fourth, 'seconds')) {
    const isFirst = means(second, 'instead', 'refuse')
    // "15 and 30 seconds" cannot both be.
    const isBetween = isWord(senses[at - 1], 'between', 'from')
    if (means(second, 'and') && !isBetween)
      return { to: at + 4, says: [{ is: 'unknown' as const }] }
    const isRange = means(second, 'and', 'into', 'until') || /^[-–]$/.test(second?.plain ?? '')
    if (isFirst || isRange)
      return { to: at + 4, says: wish((isFirst ? number : Number(third.value)) * unitOf(fourth)) }
  }
  return undefined
}

/** "Cut it down to 10" means seconds. */
function readCut(at: number, { senses }: Words) {
  if (!isWord(senses[at], 'cut', 'trim', 'shorten')) return undefined
  const words = senses.slice(at + 1, at + 5)
  const place = words.findIndex(({ is }) => is === 'number')
  const isTo = place > 0 && words[place - 1]?.plain === 'to'
  const number = Number(words[place]?.value)
  const isUnit = means(senses[at + place + 2], 'seconds')
  return isTo && number >= SECONDS_MIN
    ? { to: at + place + (isUnit ? 3 : 2), says: wish(number) }
    : undefined
}

/** "Too long, make it 15", "20 is too short, 30 would be better" */
function readOtherLength(at: number, { senses }: Words) {
  const [number, next, too, size] = senses.slice(at, at + 4)
  if (number?.is !== 'number' || number.value.includes(':')) return undefined
  const skip = means(next, 'seconds') ? 1 : 0
  const [is, isToo, long] = skip ? [too, size, senses[at + 4]] : [next, too, size]
  if (means(is, 'is') && isToo?.plain === 'too' && means(long, 'long'))
    return { to: at + 4 + skip, says: [{ is: 'talk' as const }] }
  const before = senses.slice(Math.max(0, at - 8), at)
  // "The first one 10 seconds, the second one 20"
  const last = senses[at - 1]
  const isFor = isPause(last) && next?.plain === 'for'
  const isListed =
    (isFor || last?.is === 'product' || last?.plain === 'one' || means(last, 'nth')) &&
    before.some((sense, place) => means(sense, 'seconds') && before[place - 1]?.is === 'number')
  const isToldLong = isListed || before.some((sense) => means(sense, 'long'))
  const isMeant = isFor || isPause(next) || means(next, 'courtesy', 'want')
  const seconds = Number(number.value)
  return isToldLong && isMeant && seconds >= SECONDS_MIN && seconds <= SECONDS_MAX
    ? { to: at + 1, says: wish(seconds) }
    : undefined
}

const isMinute = (sense?: Sense) => sense?.means.seconds === '60'
const unitOf = (sense?: Sense) => Number(sense?.means.seconds ?? 1)

/** "Add 5 seconds", "5 seconds longer", "5 sec too short" */
function readDifference(at: number, { senses }: Words) {
  // "Shorter by 3 seconds"
  const by = senses[at]?.means.size
  if (
    by &&
    senses[at + 1]?.plain === 'by' &&
    senses[at + 2]?.is === 'number' &&
    means(senses[at + 3], 'seconds')
  )
    return {
      to: at + 4,
      says: stretch({ plus: (by === 'longer' ? 1 : -1) * Number(senses[at + 2]?.value) }),
    }
  const isAdded = isWord(senses[at], 'add', 'plus')
  const isCut = isWord(senses[at], 'cut', 'remove', 'drop', 'minus')
  const start = isAdded || isCut ? at + 1 : at
  const [number, unit, next, after] = senses.slice(start, start + 4)
  if (number?.is !== 'number') return undefined
  const change = (sign: number, to: number) => ({
    to,
    says: stretch({ plus: sign * Number(number.value) }),
  })
  // "One more second"
  if (means(unit, 'more') && means(next, 'seconds')) return change(1, start + 3)
  if (!means(unit, 'seconds')) return undefined
  if (isAdded) return change(1, start + 2)
  if (isCut) return change(-1, start + (next?.plain === 'off' ? 3 : 2))
  if (next?.plain === 'too' && means(after, 'long'))
    return change(after?.means.long === 'short' ? 1 : -1, start + 4)
  if (next?.means.size) return change(next.means.size === 'longer' ? 1 : -1, start + 3)
  if (means(next, 'more')) return change(1, start + 3)
  return isWord(next, 'less', 'off') ? change(-1, start + 3) : undefined
}

/** "Half as long", "twice the length", "20% shorter" */
function readShare(at: number, { senses }: Words) {
  const [first, second, third] = senses.slice(at, at + 3)
  const times = { half: 0.5, twice: 2, double: 2 }[first?.plain ?? '']
  if (times && isWord(second, 'as', 'the') && isWord(third, 'long', 'length', 'time'))
    return { to: at + 3, says: stretch({ times }) }
  if (first?.is !== 'percent' || !second?.means.size) return undefined
  const share = Number(first.value) / 100
  const isLonger = second.means.size === 'longer'
  return { to: at + 2, says: stretch({ times: 1 + (isLonger ? share : -share) }) }
}

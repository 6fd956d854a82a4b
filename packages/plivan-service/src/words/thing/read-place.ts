import { endOf } from '../phrases/clauses.ts'
import { isPartOfFilm } from '../phrases/read-seconds.ts'
import type { About } from '../pieces.ts'
import { isPause, isUnknown, isWord, means, type Sense } from '../senses.ts'
import { type Step, markPossibleEnd, thingUntil } from './reading.ts'
import { endsCount, isCount, isKept } from './thing-words.ts'

const isOfResult = (next?: Sense) => means(next, 'sound', 'whole', 'text')

/** "Another one", "three versions", "the same" */
export const readMore: Step = (reading, sense, next) => {
  const { about, start, at, thing, beside } = reading
  if (means(sense, 'versions')) {
    const isNamed =
      thing.count !== undefined || thing.isMore || thing.isArticle || beside.length > 0
    return isNamed ? thingUntil(reading, at + 1, { isVersions: true }) : 'end'
  }
  // "The tall ones"
  if (isWord(sense, 'ones') && thing.isThe && beside.length > 0) return thingUntil(reading, at + 1)
  if (!means(sense, 'more', 'same')) return undefined
  if (means(sense, 'same')) {
    // "Same as last month: two videos"
    if (isWord(next, 'as')) return { to: endOf(at, about.senses, isPause), says: [{ is: 'talk' }] }
    thing.isSame = true
    // "Same video, no music" means the existing one.
    if (!reading.about.isNew && means(next, 'media')) thing.isThe = true
    // "The same bright look for all"
    if (about.isNew && (isOfResult(about.senses[at + 2]) || means(next, 'tone'))) return 'none'
  } else if (isOfResult(next)) return 'none'
  // "More like sunshine", "more of a gold", but not "more like the second one"
  else if (at === start && isKindOf(about.senses.slice(at + 1, at + 3)))
    return { to: at + 2, says: [{ is: 'talk' }] }
  // "More warm light"
  else if (at === start && means(next, 'tone', 'mood') && !means(about.senses[at + 2], 'media'))
    return 'none'
  // "Before I order more", "a video would sell more", "wide would suit it more, I think"
  else if (at === start && sense.plain === 'more' && isComparison(about, at))
    return { to: at + 1, says: [{ is: 'talk' }] }
  else thing.isMore = true
  // "More than 300 credits"
  return endsCount(next) && next?.plain !== 'than' ? markPossibleEnd(reading) : 'on'
}

const isKindOf = ([first, next]: readonly Sense[]) =>
  isWord(first, 'like') ? !means(next, 'the', 'thing') : isWord(first, 'of') && means(next, 'a')

const isComparison = ({ senses, isNew }: About, at: number) =>
  isWord(senses[at - 1], 'it', 'them') ||
  (isPause(senses[at + 1]) && (isNew || isWord(senses[at - 1], 'sell', 'sells')))

const isDigit = (sense?: Sense) => /^[1-9]$/.test(sense?.plain ?? '')
const isJoined = (sense?: Sense) => means(sense, 'and') || sense?.plain === ','

/** "Number 1, 2 and 4", "2 and 3 are fine, 1 too dark", but not "2 would do" */
export const readListed: Step = ({ about, start, at }, sense, next) => {
  const { senses, isNew } = about
  const after = senses[at + 2]
  if (at > start || !isDigit(sense) || means(next, 'more', 'media')) return undefined
  // "The same as 1"
  if (isWord(senses[at - 1], 'as', 'like')) return undefined
  let last = at - 1
  while (isJoined(senses[last]) || isDigit(senses[last])) last -= 1
  const isListed = last < at - 1 && /^[a-z]+ \d$/.test(senses[last]?.plain ?? '')
  const isPair =
    (isJoined(next) && isDigit(after) && !means(senses[at + 3], 'media', 'seconds')) ||
    (isJoined(senses[at - 1]) && isDigit(senses[at - 2]))
  // "Please make 2 a bit brighter, 1 is fine"
  const isTold = senses.some((each, place) => isDigit(each) && isToldAt(place, senses))
  if (!isListed && (isNew || !(isPair || isTold || isNumbered(about)))) return undefined
  const thing = { slugs: [], isThe: true, nth: Number(sense.value) - 1 }
  return { to: at + 1, says: [{ is: 'thing', thing }] }
}

/** "1 darker, 2 closer" is about two results, but "1 square, 2 wide" may order three. */
function isNumbered({ senses, made }: About) {
  const numbers = senses.flatMap((sense, at) => {
    const isFirst = isPause(senses[at - 1]) || means(senses[at - 1], 'and', 'make')
    const isCount = means(senses[at + 1], 'media', 'more', 'seconds', 'unit', 'of')
    return isDigit(sense) && isFirst && !isCount ? Number(sense.value) : []
  })
  const sum = numbers.reduce((all, number) => all + number, 0)
  return numbers.length > 1 && numbers.every((each, at) => each === at + 1) && sum !== made
}

/** "On 2 other words", "1 is ok", "keep 2", "1 yes 3 no" */
function isToldAt(at: number, senses: readonly Sense[]) {
  const [last, next, after] = [senses[at - 1], senses[at + 1], senses[at + 2]]
  return (
    (isWord(last, 'yes', 'no', 'ok') && isDigit(senses[at - 2])) ||
    isKept(last) ||
    next?.plain === 'needs' ||
    (isWord(last, 'on', 'in') && !isUnknown(next) && !means(next, 'unit', 'seconds')) ||
    means(next, 'must', 'turn', 'praise') ||
    isWord(next, 'yes', 'no', 'ok') ||
    // "1 is a bit dark", but not "3 is a bit much"
    (means(next, 'is') && means(after, 'praise', 'turn', 'bit') && !isWord(senses[at + 3], 'much'))
  )
}

/** "The second one", "the others" */
export const readPlace: Step = (reading, sense, next) => {
  const { about, start, at, thing } = reading
  // "A second video" and "one last picture" ask for one more.
  const isOne = thing.isArticle || thing.count === 1
  if (isOne && at === start + 1 && means(sense, 'nth') && sense.means.nth !== '1') {
    thing.isMore = true
    return endsCount(next) ? markPossibleEnd(reading) : 'on'
  }
  if (means(sense, 'nth') && (thing.isThe || at === start)) {
    // "Let's try one picture first", "the lamp first, the candle later"
    const last = about.senses[at - 1]
    if (sense.plain === 'first' && (means(last, 'media') || last?.is === 'product'))
      return at === start ? { to: at + 1, says: [{ is: 'talk' }] } : 'none'
    // "I sell the last mugs"
    if (next?.isOtherNumber) return 'none'
    // "A video of our first mug"
    if (about.isNew && next?.is === 'product') return { to: at + 1, says: [{ is: 'talk' }] }
    // "The first line" is text on a picture.
    const after = about.senses[at + 2]
    const isSome = next?.is === 'number' && isCount(next, about.senses.slice(at + 2, at + 4))
    // "Number 1 6 seconds"
    const isLong =
      (means(next, 'seconds') || (next?.is === 'number' && means(after, 'seconds'))) &&
      !isPartOfFilm(at, about.senses)
    const isPart =
      means(next, 'text', 'seconds') || (isSome && means(after, 'text', 'seconds', 'whole'))
    if (isPart && !isLong) return 'none'
    // "First, 2 videos of the mug", but not "number 1, 2 and 4"
    const isComma =
      next?.plain === ',' && isPause(about.senses[start - 1]) && !/\d$/.test(sense.plain)
    if (isComma && about.isNew) return { to: at + 1, says: [{ is: 'talk' }] }
    const first = isComma ? after : next
    const isStep = means(first, 'a', 'the', 'make') && !isWord(first, 'that')
    if (!thing.isThe && (isStep || (isComma && first?.is === 'number'))) return 'none'
    // Refers to an existing result: "picture 2"
    if (!about.isNew && /^(?:video|picture|image) /.test(sense.plain)) {
      thing.media = sense.plain.startsWith('video') ? 'video' : 'image'
      thing.isThe = true
    }
    const { nth } = sense.means
    const place = nth === 'middle' ? Math.ceil(about.made / 2) : Number(nth)
    thing.nth = place > 0 ? place - 1 : place
    // "The last two"
    if (isSome && !isLong && next.value !== '1') {
      thing.count = Number(next.value)
      reading.at += 1
    }
    return markPossibleEnd(reading)
  }
  if (!means(sense, 'other')) return undefined
  // "Other music" is for an existing result, and "the other mug" is a product.
  if (isOfResult(next) || next?.is === 'product') return 'none'
  // "Three other pictures" are additional ones.
  if (thing.count !== undefined && !thing.isThe) {
    thing.isMore = true
    return 'on'
  }
  thing.isOther = true
  // "The other two"
  if (next?.is === 'number' && !/\d/.test(next.plain) && endsCount(about.senses[at + 2]))
    reading.at += 1
  return markPossibleEnd(reading)
}

const isAll = (sense?: Sense) => isWord(sense, 'all', 'both')

/** "A", "the", and "both videos", which exist already */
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

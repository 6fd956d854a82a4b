import type { Kind } from '../lexicon.ts'
import { lookOf } from '../phrases/read-look.ts'
import type { About, Thing } from '../pieces.ts'
import { isPause, isUnknown, means, type Sense, isWord } from '../senses.ts'

/** Numbers before a unit count something else: "5 people", "3 piece" */
export const isCount = (sense: Sense, [next, unit]: readonly Sense[]) =>
  sense.is === 'number' &&
  /^[1-9]\d?$/.test(sense.value) &&
  !sense.plain.includes(' ') &&
  !means(next, 'unit', 'nthDay') &&
  !(next?.is === 'mark' && /^[/%]$/.test(next.plain)) &&
  (next?.is !== 'number' || means(unit, 'seconds'))

/**
 * Whether a number belongs to the word before it instead of counting things: "Vestergade 12", "in
 * two", "size 3", "by 9", "to sell 5", "we turn 5"
 */
export const isNumberLabel = (last?: Sense) =>
  isUnknown(last) ||
  /^(?:number|no|nr|sizes?|ages?|in|at|by|to|around|till|until|are|for|sell|sold|we turn|(?:\w+ )*turns)$/.test(
    last?.plain ?? '',
  )

const BEHIND_COUNT =
  'refuse it shared gift of purpose with in more each is must and also say courtesy because instead enough only versions into want shape tone pace near long size bit turn'.split(
    ' ',
  ) as Kind[]

/** Whether the word at an index follows "of" or "for", possibly with "the" in between */
export const isBehindOf = (at: number, senses: readonly Sense[]) =>
  means(senses[means(senses[at - 1], 'the') ? at - 2 : at - 1], 'of')

/** Whether a count can end before the next word, as in "two of the mug" and "two, please" */
export const endsCount = (next?: Sense) =>
  isPause(next) || means(next, ...BEHIND_COUNT) || isWord(next, 'less', 'fewer', 'out')

/**
 * Whether nothing more is said about a thing: "mug pics, 3", "one is enough", "two of them are
 * enough"
 */
export const isBareBefore = ([next, after]: readonly Sense[]) =>
  isPause(next) ||
  means(next, 'each', 'courtesy', 'and') ||
  (means(next, 'of') && means(after, 'each')) ||
  // "Two is fine", but not "two are too dark"
  (isWord(next, 'is', 'are') && means(after, 'praise'))

/** "Keep the second one", "I love picture 2" */
export const isKept = (sense?: Sense) =>
  means(sense, 'love') || isWord(sense, 'keep', 'leave', 'approve')

/** "That's a good ad" does not order an ad, unlike "make me a beautiful ad". */
export function isPraised(start: number, at: number, senses: readonly Sense[]) {
  const before = senses[start - 1]
  const isRemark = isPause(before) || means(before, 'thing', 'is', 'given')
  const isGood = senses.slice(start, at).some((sense) => means(sense, 'praise'))
  return isRemark && isGood && isPause(senses[at + 1])
}

/**
 * "Here is a photo", "from these pictures" and "use my clips" refer to the material for new
 * results.
 */
export function isMaterial(start: number, at: number, { senses, isNew }: About) {
  const media = senses[at]?.means.media
  const last = senses[start - 1]
  const isThe = means(senses[start], 'the')
  // "Remove the text from the second video"
  const isPlace = senses.slice(start, at).some((sense) => means(sense, 'nth', 'other'))
  if (isWord(last, 'from', 'out of', 'like in', 'as in')) return !isPlace
  // "People should have time to look at the picture"
  if (isWord(last, 'at') && isThe && senses[start + 1] === senses[at]) return true
  // "Photo and logo attached"
  if (media === 'image' && senses.slice(start, start + 5).some(({ plain }) => plain === 'attached'))
    return true
  // "With my two clips", "as you can see in the picture" and "a video of the thing on the photo", but
  // not "a video and a picture, no text on the picture"
  const ordered = senses.map((sense) => sense.means.media)
  const isOnlyPicture = ordered.includes('video') && ordered.indexOf('image') === at
  const isShown = isWord(last, 'in') || (isWord(last, 'on', 'of') && isOnlyPicture)
  const isOfSome = means(senses[at + 1], 'of')
  if (isThe && (isWord(last, 'with') || (isNew && isShown && !isOfSome))) return true
  for (let place = start - 1; place >= 0 && place > start - 6; place -= 1) {
    const sense = senses[place]
    const isOrder = sense?.is === 'product' || means(sense, 'make', 'want', 'purpose')
    if (isPause(sense) || isOrder) return false
    if (means(sense, 'given')) return isThe || media === 'image'
  }
  return false
}

/**
 * In "video mug 10 seconds picture lamp square" and "video of the mug picture of the lamp", each
 * product follows its video or picture.
 */
export function isNamedBehind(start: number, at: number, senses: readonly Sense[]) {
  const isOther = (sense?: Sense) => sense?.is === 'product' || means(sense, 'media')
  const begin = senses.findLastIndex((sense, place) => place < start && isPause(sense)) + 1
  const before = senses.slice(begin, start)
  const isLead = (sense: Sense) => means(sense, 'of', 'the')
  const next = senses.slice(at + 1).find((sense) => !isLead(sense))
  return (
    at > start &&
    means(before.find(isOther), 'media') &&
    isOther(before.findLast((sense) => !isLead(sense))) &&
    // "A carousel of 4 pictures of the mug" names no product before the pictures.
    senses.slice(begin, at).some(({ is }) => is === 'product') &&
    next?.is === 'product'
  )
}

/** Words that change nothing about a video, such as "nice" */
export const isAdjective = (sense: Sense) =>
  sense.plain !== 'like' &&
  means(sense, 'filler', 'long', 'sale') &&
  !means(sense, 'of', 'is', 'with', 'into', 'want', 'purpose')

/** Whether a word before a video or picture can be skipped, such as "red" in "two red videos" */
export function isLeftOut(sense: Sense, at: number, { senses }: About) {
  const isMood = means(sense, 'mood') && !means(sense, 'filler')
  if (!isUnknown(sense) && !isMood && !means(sense, 'month')) return false
  const behind = senses.slice(at + 1, at + 4)
  const media = behind.findIndex((next) => means(next, 'media'))
  const isBetween = (each: Sense) =>
    isUnknown(each) ||
    each.is === 'product' ||
    means(each, 'filler', 'mood', 'occasion', 'month', 'sale') ||
    lookOf(each)
  return media >= 0 && behind.slice(0, media).every(isBetween)
}

/** "Some nice pictures" means two pictures. */
export const withSome = (thing: Thing, { plain }: Sense): Thing =>
  thing.isArticle && plain.endsWith('s') && thing.count === undefined
    ? { ...thing, count: 2 }
    : thing

import { type Piece, type Thing, isSign } from '../pieces.ts'
import { type Group, isChosen, isPlace, isSilent } from './group.ts'
import { has, type Hearing, signBefore } from './hearing.ts'

/** Pieces that are further apart than this do not belong together. */
const NEAR = 6
export const behind = (pieces: readonly Piece[], at: number) =>
  pieces.slice(at + 1, at + NEAR).filter((piece) => piece.is !== 'talk')

export function endsClause(pieces: readonly Piece[], at: number) {
  const [next] = behind(pieces, at)
  return !next || isSign(next, 'stop', 'pause', 'and')
}

/**
 * Whether a wish comes before its result: "Brighter on the first, darker on the second", "the video
 * shorter, and no words on the picture"
 */
export function leadsToPlace(at: number, hearing: Hearing) {
  const [sign, next] = behind(hearing.pieces, at)
  const isBegun =
    hearing.spoken.groups.length === 0 || /^(?:pause|and)$/.test(signBefore(hearing, at) ?? '')
  const isPlace = next?.is === 'thing' && isChosen(next.thing)
  return isBegun && isPlace && isSign(sign, 'in', 'of')
}

/** Whether a product follows directly, as in "One for the lamp". */
export const productBehind = (pieces: readonly Piece[], at: number) =>
  behind(pieces, at).find((piece) => !isSign(piece, 'of', 'into', 'with'))?.is === 'product'

/** Whether a product follows another one and "for": "The mug one for the vase" */
export function isProductFor(pieces: readonly Piece[], at: number) {
  const before = pieces.slice(Math.max(0, at - NEAR), at).filter(({ is }) => is !== 'talk')
  const [last, sign] = [before.at(-2), before.at(-1)]
  const isNamed = last?.is === 'product' || (last?.is === 'thing' && !last.thing.media)
  return isNamed && isSign(sign, 'of')
}

/**
 * Whether a product comes before what is ordered of it: "For the lamp a video, for the mug two
 * pictures"
 */
export function isAheadOfThing(pieces: readonly Piece[], at: number) {
  const before = pieces.slice(0, at).filter(({ is }) => is !== 'talk')
  const [last, sign] = [before.at(-2), before.at(-1)]
  const [next] = behind(pieces, at)
  return (
    sign?.is === 'sign' &&
    sign.sign === 'of' &&
    (!last || isSign(last, 'stop', 'pause', 'and')) &&
    next?.is === 'thing' &&
    !productBehind(pieces, pieces.indexOf(next, at))
  )
}

/**
 * Whether a product is followed by what is ordered of it: "The mug: 2 videos" and "the lamp in two
 * videos"
 */
export function leadsToThing(pieces: readonly Piece[], at: number) {
  const [sign, next] = behind(pieces, at)
  // "Mug 2 videos, vase 1 video", "the mug as a video and the lamp as a picture"
  if (sign?.is === 'thing')
    return (
      sign.thing.media !== undefined && (sign.thing.count ?? sign.thing.isArticle) !== undefined
    )
  if (sign?.is !== 'sign' || !/^(?:in|pause)$/.test(sign.sign) || next?.is !== 'thing') return false
  const place = pieces.indexOf(next, at)
  // "The mug, the lamp, the vase: a picture of each"
  const isOfEach = behind(pieces, place)
    .slice(0, 2)
    .some((piece) => isSign(piece, 'each'))
  return next.thing.slugs.length === 0 && !productBehind(pieces, place) && !isOfEach
}

/** What is directly before and after a thing. */
interface Behind {
  hasProduct: boolean
  /** The kinds of wishes that follow, such as "shape". */
  keys: readonly string[]
  /** Whether "and" comes before the thing. */
  isListed: boolean
}

export const keysBehind = (pieces: readonly Piece[], at: number) => {
  const [next] = behind(pieces, at)
  return next?.is === 'wish' ? Object.keys(next.wishes) : []
}

const isLoose = (media?: string) => media === undefined || /^(?:ad|post|story)$/.test(media)

/**
 * Whether a thing is one of several that were counted before: "two videos, one square", "two ads: a
 * video and a picture"
 */
export function isPart(next: Thing, group: Group, { hasProduct, keys, isListed }: Behind) {
  const { things, runs, parts, signs } = group
  const [head, another] = things
  // "Two posts and a story", and "two tall videos and one wide"
  if (isListed && !next.isAmong && parts.length === 0 && runs.length === 0 && isSilent(group))
    return false
  if (keys.some((key) => head && key in head.wishes)) return false
  // "Two slower, two brighter"
  if (!head?.media && next.count !== undefined && head?.count === next.count) return false
  // "Pictures of the mug and the vase. Two of each"
  if (next.isBare && head?.count === undefined) return false
  // "Two of the pictures square and one wide"
  if (head?.isAmong && !head.isBare) return false
  // "The first two are fine, the third too dark", "two are good, one is too dark"
  if ((head?.nth !== undefined && next.nth !== undefined) || signs.has('fine')) return false
  if (
    !head ||
    another ||
    (next.isMore && parts.length === 0) ||
    (next.isThe === true && !isPlace(next) && !next.isAmong)
  )
    return false
  const taken = parts.reduce((sum, { things: [thing] }) => sum + (thing?.count ?? 1), 0)
  const all = head.count ?? (head.isArticle || head.isThe || !head.media ? 1 : Infinity)
  const isKind = next.media === head.media || isLoose(next.media) || isLoose(head.media)
  return all > 1 && taken + (next.count ?? 1) <= all && isKind && !(hasProduct && runs.length > 0)
}

/** Whether a thing is named again: "an Instagram post, a picture of the mug" */
export function isSameAgain(
  next: Thing,
  { things, runs, parts, signs }: Group,
  hasProduct: boolean,
  /** "An ad for the soap, a short one" */
  isAlone: boolean,
) {
  const [head, another] = things
  const isOne = (thing: Thing) => (thing.count ?? 1) === 1 && !isChosen(thing)
  if (!head || another || parts.length > 0 || !isOne(head) || !isOne(next)) return false
  if (signs.has('refuse') || next.isMore || next.slugs.length > 0) return false
  const isKind = next.media === head.media || isLoose(next.media) || isLoose(head.media)
  const isNamedTwice = runs.length > 0 && (hasProduct || !(next.media || isAlone))
  // "Add a picture, a square one"
  const isOfIt = isAlone && !next.media
  return isKind && !isNamedTwice && (hasProduct || runs.length > 0 || isOfIt)
}

/**
 * Whether earlier results should become this thing: "Make the second one a picture", "two of them
 * should be pictures", "the lamp video as a photo"
 */
export function turnsInto(next: Thing, last: Group, hearing: Hearing, at: number) {
  const [head, another] = last.things
  const isKind = next.media !== undefined && !next.isThe && !next.isMore && next.nth === undefined
  const isThere =
    head !== undefined &&
    (isChosen(head) || (head.count !== undefined && !head.media && last.runs.length === 0))
  const isNext = !/^(?:stop|pause|and|with|of)$/.test(signBefore(hearing, at) ?? '')
  return (
    last.sentence === hearing.sentence &&
    !another &&
    isKind &&
    isThere &&
    isNext &&
    !last.signs.has('refuse') &&
    !last.signs.has('instead of') &&
    !has(hearing, 'also', 'refuse', 'instead of')
  )
}

/** Whether all results should become something else: "Both as videos", "swap them for pictures" */
export function turnsAll({ pieces, signs }: Hearing, at: number) {
  const [last, before] = pieces
    .slice(0, at)
    .filter(({ is }) => is !== 'talk')
    .toReversed()
  const isInto = signs.has('change') && isSign(last, 'into', 'with', 'of')
  return isSign(isInto ? before : last, 'all')
}

/**
 * Whether a thing belongs to the last group, as in "A video and a picture of the mug" and "the mug:
 * two videos".
 */
export function joins(thing: Thing, last: Group, at: number, hearing: Hearing) {
  const isAlike = last.things.every(({ isThe }) => Boolean(isThe) === Boolean(thing.isThe))
  const isBare = thing.isBare || last.things.some((each) => each.isBare)
  const isTurned = (['refuse', 'instead of', 'change'] as const).some(
    (sign) => last.signs.has(sign) || has(hearing, sign),
  )
  if (last.sentence !== hearing.sentence || !isSilent(last) || last.parts.length > 0) return false
  // "Leave the picture, and make the video darker", "the picture for Instagram, the video wide"
  const isOwn =
    thing.isThe === true && (has(hearing, 'make') || signBefore(hearing, at) === 'pause')
  // "Change one video to a picture, and add another picture of the vase"
  const isBeside = last.signs.has('into')
  if (isPlace(thing) || !isAlike || isBare || isTurned || isOwn || isBeside) return false
  return last.things.length === 0
    ? last.runs.every(isSilent) && !has(hearing, 'and')
    : last.runs.length === 0 && thing.media !== undefined && thing.slugs.length === 0
}

import type { Offer, Priced } from '../orders/offer.ts'
import type { Wishes } from '../orders/order.ts'
import { type Group, isInOne, type Spoken } from './groups/group.ts'
import { isSign, type Piece, type Thing } from './pieces.ts'
import type { Row } from './rows/row.ts'

/** The result of reading the operator's words */
interface Outcome {
  rows: readonly Row[]
  wishes: Wishes
  offer: Offer
  prices: readonly Priced[]
}

/**
 * Returns the pieces that were understood but that no result shows or follows, whichever step lost
 * them. The operator is told about them.
 */
export function missingIn(pieces: readonly Piece[], { groups }: Spoken, outcome: Outcome) {
  const all = groups.flatMap((group) => [group, ...group.parts])
  return pieces.filter((piece, at) => {
    const group = all.findLast(({ from, to }) => from <= at && at <= to)
    const isPassed =
      group && (isLeft(group) || isAskedAbout(piece, group) || isOnlyTold(piece, group))
    return (
      !isPassed && !isTakenBack(at, pieces) && !tellsWhich(piece, pieces) && lacks(outcome, piece)
    )
  })
}

/** Whether a group names something that is unwanted, replaced or fine as it is. */
const isLeft = ({ signs }: Group) =>
  (['refuse', 'instead of', 'except', 'fine', 'change'] as const).some((sign) => signs.has(sign))

/** "The mug and the lamp in one picture": the operator is asked which one to show. */
const isAskedAbout = ({ is }: Piece, group: Group) => is === 'product' && isInOne(group)

/** Whether a piece is only a remark: "The lamps are nearly gone, do the vase" */
const isOnlyTold = (piece: Piece, { things, runs }: Group) =>
  things.length === 0 &&
  runs.length > 1 &&
  runs.some(({ names, offer }) => {
    const isNamed = piece.is === 'product' && names.includes(piece.slugs)
    return Object.keys(offer).length > 0 && (isNamed || piece.is === 'offer')
  })

/** Whether a piece is taken back: "I don’t like the text at the top", "15 seconds, no wait, 30" */
function isTakenBack(at: number, pieces: readonly Piece[]) {
  const begin = pieces.findLastIndex(
    (piece, place) => place < at && isSign(piece, 'stop', 'pause', 'and'),
  )
  return (
    pieces.slice(begin + 1, at).some((piece) => isSign(piece, 'refuse')) ||
    pieces.slice(at).some((piece) => isSign(piece, 'correct'))
  )
}

/** Whether a piece only identifies a result, like "tall" in "the tall one" */
const tellsWhich = ({ to }: Piece, pieces: readonly Piece[]) =>
  pieces.some((piece) => piece.is === 'thing' && piece.thing.isThe && piece.to === to)

/** A result without a shape is upright, and a portrait counts as upright too. */
const uprightOr = (shape: Wishes['shape'] = '9:16') => (shape === '4:5' ? '9:16' : shape)

function lacks({ rows, wishes, offer, prices }: Outcome, piece: Piece) {
  if (piece.is === 'talk') {
    const { not } = piece
    const shapes = rows.map(({ said }) => uprightOr(said?.shape ?? wishes.shape))
    return not !== undefined && shapes.includes(uprightOr(not))
  }
  if (piece.is === 'product') return lacksProduct(piece.slugs, rows)
  if (piece.is === 'thing')
    return lacksProduct(piece.thing.slugs, rows) || lacksMedia(piece.thing, rows)
  if (piece.is === 'wish') {
    const looks = [wishes, ...rows.flatMap(({ own, said = {} }) => [own, said])]
    // The length may have been changed to the nearest possible one.
    const { seconds, price: _, ...others } = piece.wishes
    const isLost = seconds !== undefined && looks.every((look) => look.seconds === undefined)
    return isLost || !hasAll(others, looks)
  }
  if (piece.is !== 'offer') return false
  const { isPriceShown: _, ...terms } = piece.offer
  return !hasAll(terms, [offer, ...prices])
}

/** If a word may mean several products, the operator is asked which. */
const lacksProduct = ([slug, another]: readonly string[], rows: readonly Row[]) =>
  slug !== undefined && !another && rows.every(({ product }) => product !== slug)

/**
 * "New photo of the mug, can you make a video?" does not order a picture, and a "story" may be
 * either.
 */
const lacksMedia = ({ media, isArticle, count }: Thing, rows: readonly Row[]) =>
  (media === 'video' || media === 'image') &&
  (isArticle ?? count !== undefined) &&
  rows.every((row) => row.media !== media)

/** Whether each key of the first object has the same value in one of the others. */
const hasAll = (said: object, those: readonly object[]) =>
  Object.entries(said).every(([key, value]) =>
    those.some((each) => Object.entries(each).some((one) => one[0] === key && one[1] === value)),
  )

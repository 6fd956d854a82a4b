import type { Offer } from '../orders/offer.ts'
import type { Wishes } from '../orders/order.ts'
import { unknown } from './one-price.ts'
import { isSign, type Piece } from './pieces.ts'

const wishesOf = (piece?: Piece): Wishes => (piece?.is === 'wish' ? piece.wishes : {})

/** Whether two wishes contradict each other, such as "square" and "wide". */
const clash = (one: Wishes, other: Wishes) =>
  Object.entries(one).some(([key, value]) => key in other && other[key as keyof Wishes] !== value)

/** Skips words such as "for the mug", which say what a wish is for. */
function behindWhom(pieces: readonly Piece[], at: number) {
  let place = at
  while (isSign(pieces[place], 'of') || /^(?:talk|product)$/.test(pieces[place]?.is ?? ''))
    place += 1
  return place
}

/**
 * The place of the second wish of a pair, or -1: "square and wide", "square for the mug and wide",
 * but not "square for the mug and wide for the lamp"
 */
function besideAnd(pieces: readonly Piece[], at: number) {
  const and = behindWhom(pieces, at + 1)
  const whom = pieces.slice(and + 2, behindWhom(pieces, and + 2))
  const isOfOther = and > at + 1 && whom.some(({ is }) => is === 'product')
  // "In tall and in wide"
  const isShape = isSign(pieces[and + 1], 'in') && 'shape' in wishesOf(pieces[and + 2])
  const beside = isShape ? and + 2 : and + 1
  return isSign(pieces[and], 'and') && !isOfOther ? beside : -1
}

/**
 * Marks contradictions as not understood. Nothing can be "wide and upright" or have "15 and 30
 * seconds", and an order has one occasion for everything.
 */
export function withoutClashes(pieces: readonly Piece[]): Piece[] {
  const offers = pieces.flatMap((piece) => (piece.is === 'offer' ? piece.offer : []))
  const savings = new Set(offers.flatMap(({ saved }) => saved ?? []))
  const day = offers.find(({ occasion }) => occasion)?.occasion
  // In "30% off mugs and 20% off lamps", neither offer is for everything.
  const isOfSome = ({ saved, occasion = day }: Offer) =>
    (saved && savings.size > 1) || occasion !== day
  const all = pieces.map((piece) =>
    piece.is === 'offer' && isOfSome(piece.offer) ? unknown(piece) : piece,
  )
  const isChange = pieces.some((piece) => isSign(piece, 'change'))
  let isNamed = false
  for (const [at, piece] of pieces.entries()) {
    // "The mug in our gift box" and "the mug with the lamp" ask for a picture of the mug, unlike
    // "replace the mug with …"
    if (isSign(piece, 'stop') || ['line', 'wish', 'thing'].includes(piece.is))
      isNamed = piece.is === 'thing' && piece.thing.slugs.length > 0
    if (piece.is === 'product') {
      const last = pieces.findLast(({ is }, place) => place < at && is !== 'talk')
      if (isNamed && isSign(last, 'in', isChange ? 'in' : 'with')) all[at] = unknown(piece)
      isNamed = true
    }
    const beside = besideAnd(pieces, at)
    const other = pieces[beside]
    if (!other || !clash(wishesOf(piece), wishesOf(other))) continue
    const whole = { from: piece.from, to: other.to }
    for (let place = at; place <= beside; place += 1)
      if (pieces[place]?.is !== 'product')
        all[place] = { is: place === at ? 'unknown' : 'talk', ...whole }
  }
  return all
}

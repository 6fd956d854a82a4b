import type { Wishes } from '../orders/order.ts'
import { isSign, type Piece } from './pieces.ts'

const keysOf = (piece?: Piece) =>
  piece?.is === 'wish' ? (Object.keys(piece.wishes) as (keyof Wishes)[]) : []
const valueOf = (piece: Piece | undefined, key: keyof Wishes) =>
  piece?.is === 'wish' ? piece.wishes[key] : undefined
function lastBefore(pieces: readonly Piece[], at: number) {
  let place = at - 1
  while (pieces[place]?.is === 'talk') place -= 1
  return pieces[place]
}

/** Skips for whom or what something is said: "for the mug" */
function behindWhom(pieces: readonly Piece[], at: number) {
  let place = at
  while (isSign(pieces[place], 'of') || /^(?:talk|product)$/.test(pieces[place]?.is ?? ''))
    place += 1
  return place
}

/**
 * Where the other one stands of what is said together: "square and wide", "square for the mug and wide", but not
 * "square for the mug and wide for the lamp"
 */
function besideAnd(pieces: readonly Piece[], at: number) {
  const and = behindWhom(pieces, at + 1)
  const whom = pieces.slice(and + 2, behindWhom(pieces, and + 2))
  const isOfOther = and > at + 1 && whom.some(({ is }) => is === 'product')
  return isSign(pieces[and], 'and') && !isOfOther ? and + 1 : -1
}

/**
 * Nothing can be "wide and upright", or have "15 and 30 seconds", and an order has one occasion for all. Whoever
 * says so means something that nobody here can follow.
 */
export function withoutClashes(pieces: readonly Piece[]): Piece[] {
  const savings = new Set(
    pieces.flatMap((piece) => (piece.is === 'offer' ? (piece.offer.saved ?? []) : [])),
  )
  // "30% off mugs and 20% off lamps" promises neither of everything.
  const all = pieces.map((piece): Piece =>
    savings.size > 1 && piece.is === 'offer' && piece.offer.saved
      ? { is: 'unknown', from: piece.from, to: piece.to }
      : piece,
  )
  const day = pieces.flatMap((piece) =>
    piece.is === 'offer' ? (piece.offer.occasion ?? []) : [],
  )[0]
  const isChange = pieces.some((piece) => isSign(piece, 'change'))
  let isNamed = false
  for (const [at, piece] of pieces.entries()) {
    // "The mug in our gift box" is a picture of the mug, and so is "with the lamp", but not "replace the mug with …"
    if (isSign(piece, 'stop') || ['line', 'wish', 'thing'].includes(piece.is))
      isNamed = piece.is === 'thing' && piece.thing.slugs.length > 0
    if (piece.is === 'product') {
      if (isNamed && isSign(lastBefore(pieces, at), 'in', isChange ? 'in' : 'with'))
        all[at] = { is: 'unknown', from: piece.from, to: piece.to }
      isNamed = true
    }
    const next = pieces[at + 2]
    const other = besideAnd(pieces, at)
    const both = keysOf(piece).some(
      (key) =>
        keysOf(pieces[other]).includes(key) && valueOf(piece, key) !== valueOf(pieces[other], key),
    )
    if (both) {
      const whole = { from: piece.from, to: pieces[other]?.to ?? piece.to }
      for (let place = at; place <= other; place += 1)
        if (pieces[place]?.is !== 'product')
          all[place] = { is: place === at ? 'unknown' : 'talk', ...whole }
    }
    // "Two sizes, $5 and $8" have no price.
    if (
      piece.is === 'offer' &&
      next?.is === 'offer' &&
      piece.offer.price &&
      next.offer.price &&
      isSign(pieces[at + 1], 'and')
    )
      all.splice(
        at,
        3,
        ...[piece, piece, next].map(({ from, to }) => ({ is: 'unknown' as const, from, to })),
      )
    if (piece.is === 'offer' && piece.offer.occasion && piece.offer.occasion !== day)
      all[at] = { is: 'unknown', from: piece.from, to: piece.to }
  }
  return all
}

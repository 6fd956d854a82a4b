import { type Offer, type Priced, termsInWords } from '../orders/offer.ts'
import { NOT_LISTED } from '../orders/product-callings.ts'
import { isSign, type Piece } from './pieces.ts'
import type { Row } from './rows/row.ts'

const isStop = (piece: Piece) => isSign(piece, 'stop')
const isPause = (piece: Piece) => isSign(piece, 'pause') || isStop(piece)
const priceIn = (piece: Piece) => (piece.is === 'offer' ? piece.offer.price : undefined)

/**
 * The products that are named before a piece (`step` -1) or after it (1), the nearest first. The
 * search stops at the first piece for which `isEnd` is true.
 */
function productsBeside(
  at: number,
  step: -1 | 1,
  pieces: readonly Piece[],
  isEnd: (piece: Piece) => boolean,
) {
  const named: string[] = []
  for (let place = at + step; ; place += step) {
    const piece = pieces[place]
    if (!piece || isEnd(piece)) return named
    if (piece.is === 'thing') named.push(...piece.thing.slugs)
    else if (piece.is === 'product' || piece.is === 'mention')
      named.push(...(piece.slugs.length > 0 ? piece.slugs : [NOT_LISTED]))
  }
}

const areAll = (named: readonly string[], rows: readonly Row[]) =>
  rows.every(({ product }) => named.includes(product ?? NOT_LISTED))

/**
 * The products that a discount or deal is for: those that are named again beside it, or else those
 * before it in its sentence, or after it. "The mug, 20% off, and a video of the lamp" promises
 * nothing for the lamp. Empty if it may be for all that is ordered.
 */
export function reducedIn(pieces: readonly Piece[], rows: readonly Row[]) {
  const at = pieces.findLastIndex((piece) => piece.is === 'offer' && termsInWords(piece.offer))
  // "The mug with 20% off and the same for the lamp"
  if (at < 0 || pieces.some((piece) => piece.is === 'thing' && piece.thing.isSame)) return []
  const before = productsBeside(at, -1, pieces, isStop)
  const after = productsBeside(at, 1, pieces, isStop)
  const nearBefore = productsBeside(at, -1, pieces, isPause)
  const near = [...nearBefore, ...productsBeside(at, 1, pieces, isPause)]
  // "A video of the mug and one of the lamp, 20% off for the mug"
  const again = near.filter((slug) => before.slice(nearBefore.length).includes(slug))
  const named = [again, before, after].find(({ length }) => length > 0) ?? []
  return areAll(named, rows) ? [] : named
}

/** "The mug, $20, and a video of the lamp" gives only the mug another price. */
export function pricesApart(
  pieces: readonly Piece[],
  rows: readonly Row[],
  { oldPrice }: Offer,
): Priced[] {
  const isEnd = (piece: Piece) => isStop(piece) || priceIn(piece) !== undefined
  const sums = pieces
    .map((piece, at) => ({ at, price: priceIn(piece) }))
    .filter(({ price }) => price !== undefined)
  // The products come either before their prices or after them: "$20 for the mug, $118 for the lamp"
  const told = ([-1, 1] as const)
    .map((step) =>
      sums.map(({ at, price }) => ({ price, named: productsBeside(at, step, pieces, isEnd) })),
    )
    .find((each) => each.every(({ named }) => named.length > 0 && !areAll(named, rows)))
  return (told ?? []).flatMap(({ price, named }) =>
    named.map((about) => ({ about, price, ...(sums.length === 1 && { oldPrice }) })),
  )
}

import { priceOf, sumsIn } from '@plivan/contract/money.ts'
import { type About, isSign, type Piece } from './pieces.ts'
import type { Sense } from './senses.ts'

export const amountIn = (price = '') => priceOf(sumsIn(price)[0] ?? { sum: price })

const NOW = /^(?:but|on sale|(?:is |are |it's )?now)\b|(?:down|reduced|dropped|it) to$|^[→>]$/
/** Whether a piece names something else that may have a price. "A whole one" does not. */
const isOther = (piece?: Piece) =>
  piece?.is === 'product' ||
  (piece?.is === 'thing' && (piece.thing.media ?? piece.thing.nth) !== undefined)
export const unknown = ({ from, to }: Piece): Piece => ({ is: 'unknown', from, to })

/**
 * Keeps one price per product: the lower one in "$58 but on sale for $45", the later one in "$28,
 * sorry, $25", the first in "£12 for a whole one, £2.80 a slice", and none in "from $20 to $40".
 */
export function withOnePrice(pieces: readonly Piece[], { senses }: About): Piece[] {
  const all = [...pieces]
  let last: { at: number; price: string } | undefined
  for (const [at, piece] of pieces.entries()) {
    // "The mug is $30, the lamp now $25" is about two products. "Our $85 teapot is now $70" is
    // about one.
    if (isOther(piece) && last?.at !== at - 1) last = undefined
    if (piece.is !== 'offer' || !piece.offer.price) continue
    const { price } = piece.offer
    const old = pieces[at - 1]
    if (isRange(old, price, senses)) all.splice(at - 1, 2, unknown(old ?? piece), unknown(piece))
    const before = last && pieces[last.at]
    if (last && before) {
      const between = pieces.slice(last.at + 1, at)
      const isNow =
        hasDay(pieces[at + 1]) ||
        senses.slice(before.to, piece.to).some(({ plain }) => NOW.test(plain))
      if (isNow && amountIn(price) < amountIn(last.price))
        all[last.at] = { ...before, is: 'offer', offer: { oldPrice: last.price } }
      else if (between.some((each) => isSign(each, 'correct', 'instead')))
        all[last.at] = { ...before, is: 'talk' }
      else if (!isOther(pieces[at + 1])) {
        // "Two sizes, $5 and $8" gives no single price.
        const isListed = between.length === 1 && isSign(between[0], 'and')
        if (isListed) all.splice(last.at, 2, unknown(before), unknown(piece))
        all[at] = unknown(piece)
        continue
      }
    }
    last = { at, price }
  }
  return all
}

const hasDay = (piece?: Piece) => piece?.is === 'offer' && piece.offer.until !== undefined

/** "Earrings, from $20 to $40" */
const isRange = (old: Piece | undefined, price: string, senses: readonly Sense[]) =>
  old?.is === 'offer' &&
  senses[old.from]?.plain === 'from' &&
  amountIn(old.offer.oldPrice) > 0 &&
  amountIn(old.offer.oldPrice) < amountIn(price)

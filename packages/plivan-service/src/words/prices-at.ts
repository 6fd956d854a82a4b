import { aboutOf } from './about.ts'
import { piecesOf } from './read-pieces.ts'

/** The places in a text where it tells a price, with the words that lead to it: "it costs 6.50" */
export function pricesAt(text: string) {
  const about = aboutOf(text, { products: [] })
  return piecesOf(about).flatMap((piece) => {
    const [first, last] = [about.senses[piece.from], about.senses[piece.to - 1]]
    const isPrice =
      piece.is === 'offer' && (piece.offer.price ?? piece.offer.oldPrice) !== undefined
    return isPrice && first && last ? { from: first.from, to: last.to } : []
  })
}

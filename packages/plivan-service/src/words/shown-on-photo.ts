import type { Products } from '../orders/read-request.ts'
import { aboutOf } from './about.ts'
import { type About, isSign, type Piece } from './pieces.ts'
import { piecesOf } from './read-pieces.ts'
import { isUnknown, isWord, means } from './senses.ts'

/**
 * Reads a text that came with a photo. In "a video of the new arrival and one of the lamp", the
 * first video is of a product that only the photo shows.
 */
export function piecesWithPhoto(about: About): Piece[] {
  const pieces = piecesOf(about)
  // "A video of this: our Dusk lamp" is about the lamp alone.
  const isOneAd = pieces.filter(({ is }) => is === 'thing').length < 2
  if (isOneAd || pieces.every(({ is }) => is !== 'product')) return pieces
  const all: Piece[] = []
  let end = 0
  for (const [at, piece] of pieces.entries()) {
    if (at < end) continue
    end = all.at(-1)?.is === 'thing' ? endOfUnnamed(at, pieces, about) : at
    const last = pieces[end - 1]
    const isUnnamed = last !== undefined && end > at
    all.push(isUnnamed ? { is: 'product', slugs: [], from: piece.from, to: last.to } : piece)
  }
  return all
}

/** Whether a text orders something that only its photo shows, beside a product of the shop. */
export const ordersPhotographed = (text: string, products: Products) =>
  piecesWithPhoto(aboutOf(text, { products })).some(
    (piece) => piece.is === 'product' && piece.slugs.length === 0,
  )

/** The end of words for a product without a name. Returns `at` if there are none. */
function endOfUnnamed(at: number, pieces: readonly Piece[], { senses }: About) {
  const [piece, next] = pieces.slice(at)
  const clauseEnd = pieces.findIndex((each, place) => place > at && endsClause(each))
  const clause = pieces.slice(at, clauseEnd < 0 ? undefined : clauseEnd)
  // "A video of the tall vase"
  if (!piece || clause.some(({ is }) => is === 'product')) return at
  const word = senses[piece.from]
  const isNamed = pieces.slice(0, at).some(({ is }) => is === 'product' || is === 'mention')
  if (piece.is === 'it') {
    const own = pieces[at - 1]
    // After "a video of the lamp", "and one of it" would say the same twice. "A picture of it" and
    // "one of it on a shelf" do show the lamp.
    const isOther = own?.is === 'thing' && !own.thing.media && clause.length === 1
    const isOne = isWord(word, 'of it', 'for it', 'about it', 'of that')
    return isOne && (!isNamed || isOther) ? at + 1 : at
  }
  let end = at + 1
  // In "a video for the lamp and one for my website", the second one is about the lamp too.
  if (isSign(piece, 'of') && !(isNamed && isWord(word, 'for')))
    while (isVague(end, pieces, senses)) end += 1
  // "A video with this photo", but not "a video with people"
  else if (isSign(piece, 'with') && !isNamed && next?.is === 'talk')
    end += means(senses[next.to - 1], 'media') ? 1 : 0
  return end > at + 1 ? end : at
}

const endsClause = (piece: Piece) => isSign(piece, 'and', 'pause', 'stop')

/** "The new arrival", "my thing on the photo", "the one here" */
function isVague(at: number, pieces: readonly Piece[], senses: About['senses']) {
  const piece = pieces[at]
  return (
    piece?.is === 'talk' ||
    (piece?.is === 'unknown' && isUnknown(senses[piece.from])) ||
    (piece?.is === 'thing' && piece.thing.isThe === true) ||
    (isSign(piece, 'in') && pieces[at + 1]?.is === 'talk')
  )
}

import type { Products } from '../orders/read-request.ts'
import { aboutOf } from './about.ts'
import { type About, isSign, type Piece } from './pieces.ts'
import { piecesOf } from './read-pieces.ts'
import { isWord } from './senses.ts'

/**
 * Reads a text that came with a photo. In "a video of the new arrival and one of the lamp", the
 * first video is of a product that only the photo shows.
 */
export function piecesWithPhoto(about: About): Piece[] {
  const pieces = piecesOf(about)
  if (!pieces.some(({ is }) => is === 'product')) return pieces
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
  const piece = pieces[at]
  if (piece?.is === 'it') {
    const isOne = isWord(senses[piece.from], 'of it', 'for it', 'about it', 'of that')
    return isOne && !isNamedBefore(at, pieces) ? at + 1 : at
  }
  let end = at + 1
  if (isSign(piece, 'of')) while (isVague(end, pieces)) end += 1
  // "A video with this photo", but not "a video with people dancing"
  else if (isSign(piece, 'with')) while (pieces[end]?.is === 'talk') end += 1
  return end > at + 1 && pieces[end]?.is !== 'product' ? end : at
}

/**
 * Whether "it" is a product that was named before: "I love the lamp. A video of it", "a video of
 * the lamp and a picture of it". Another video "of it" more likely shows the photo.
 */
function isNamedBefore(at: number, pieces: readonly Piece[]) {
  const named = pieces.findLastIndex(
    ({ is }, place) => place < at && (is === 'product' || is === 'mention'),
  )
  const ad = pieces.slice(0, Math.max(0, named)).findLast(({ is }) => is === 'thing')
  const own = pieces[at - 1]
  const isOther = own?.is === 'thing' && !own.thing.media
  // "Two videos of the lamp, one of it on a table"
  return named >= 0 && !(isOther && ad?.is === 'thing' && (ad.thing.count ?? 1) === 1)
}

/** "The new arrival", "my thing on the photo", "the one here" */
function isVague(at: number, pieces: readonly Piece[]): boolean {
  const piece = pieces[at]
  return (
    piece?.is === 'talk' ||
    piece?.is === 'unknown' ||
    (piece?.is === 'thing' && piece.thing.isThe === true) ||
    (isSign(piece, 'in') && pieces[at + 1]?.is === 'talk')
  )
}

import { isSign, type Piece } from '../pieces.ts'
import { isPause, isWord, means, type Sense } from '../senses.ts'
import { isKept } from '../thing/thing-words.ts'
import { isChosen } from './group.ts'

const isNamed = ({ is }: Piece) => is === 'thing' || is === 'product'
const isWish = ({ is }: Piece) => is === 'wish' || is === 'line' || is === 'offer'
const changes = (piece: Piece) => isWish(piece) || isSign(piece, 'change', 'refuse', 'instead of')
/**
 * Whether a piece means an existing result: "the video", "the second one" or, in "the mug slower,
 * lamp ok", "lamp", but not "a video"
 */
export const meansResult = (piece: Piece) =>
  piece.is === 'product' || (piece.is === 'thing' && isChosen(piece.thing))

/**
 * Marks what is praised or may stay. "I like the lamp, the mug brighter" and "the lamp can stay,
 * the mug brighter" ask for no change to the lamp.
 */
export function withPraise(
  pieces: readonly Piece[],
  senses: readonly Sense[],
  mayBeFine = isNamed,
): Piece[] {
  const isTalk = (piece?: Piece) =>
    (piece?.is === 'talk' || piece?.is === 'unknown') && !means(senses[piece.from], 'the')
  // "The first one has no music, and take the words off", "the second I'd like in other colours,
  // and …"
  const isAsked = (from: number, to?: number) =>
    senses.slice(from, to).some((sense) => means(sense, 'sound', 'text', 'long', 'want'))
  return pieces.flatMap((piece, at) => {
    const behind = pieces.slice(at + 1)
    // In "I love the first. Brighter", the wish is for the first one, unlike in "I love the first.
    // The second brighter".
    const isLast = !behind.some(isNamed)
    // "The second is perfect, but a bit brighter"
    if (isSign(piece, 'fine') && isLast && behind.some(isWish)) return { ...piece, is: 'talk' }
    if (!mayBeFine(piece)) return piece
    const [next, make, it] = behind.filter((each) => !isTalk(each))
    // "Take the first one and make it slower. The lamp is great"
    if (isSign(make, 'make') && isSign(it, 'this')) return piece
    const isKeptBefore =
      clauseBefore(piece.from, senses).some(isKept) || isWord(senses[piece.from - 1], 'take')
    const isGood =
      isKeptBefore ||
      senses.slice(piece.to, next?.from).some((sense) => isPraised(sense) || isKept(sense))
    // "The mug slower, lamp ok"
    const isSaidLast = isLast && isGood && pieces.slice(0, at).some(changes)
    // "The first one is great the other two are boring"
    const isNext = isSign(next, 'pause', 'and', 'stop', 'refuse') || (next && meansResult(next))
    const isEnd = isNext ? !isLast || isSaidLast : !next && isSaidLast
    return isGood && !isAsked(piece.to, next?.from) && isEnd
      ? [piece, { ...piece, is: 'sign', sign: 'fine' }]
      : piece
  })
}

/** "The lamp is great", "the lamp I take" */
const isPraised = (sense: Sense) =>
  means(sense, 'praise') || isWord(sense, 'yes', 'take', 'use', 'publish', 'go online')

/**
 * "I love them all except the last one" finds fault with that one, and "all but the last one
 * brighter" spares it.
 */
export function praisesOthers(pieces: readonly Piece[], senses: readonly Sense[]) {
  const at = pieces.find((piece) => isSign(piece, 'except'))?.from ?? 0
  return clauseBefore(at, senses).some((sense) => means(sense, 'love', 'praise'))
}

function clauseBefore(at: number, senses: readonly Sense[]) {
  const isEnd = (sense: Sense, place: number) =>
    place < at && (isPause(sense) || means(sense, 'and'))
  return senses.slice(senses.findLastIndex(isEnd) + 1, at)
}

import { type About, isSign, type Piece } from './pieces.ts'

/** What stands behind a place, without talk */
function nextOf(pieces: readonly Piece[], at: number) {
  let place = at + 1
  while (pieces[place]?.is === 'talk') place += 1
  return place
}

/**
 * In "square instead of wide", "one instead of two" and "a picture instead of a video of the mug", whatever stands
 * behind "instead of" is not wanted, and what follows is said of the other one.
 */
export function withoutReplaced(pieces: readonly Piece[], { isNew, senses }: About): Piece[] {
  const all = [...pieces]
  for (const [at, sign] of pieces.entries()) {
    if (!isSign(sign, 'instead of', 'refuse')) continue
    const next = nextOf(pieces, at)
    const old = pieces[next]
    const start = pieces.findLastIndex((piece, place) => place < at && isSign(piece, 'stop'))
    const before = pieces.slice(start + 1, at)
    const isInstead = isSign(sign, 'instead of') || senses[sign.from]?.plain === 'rather than'
    const isLook = isInstead && old?.is === 'wish' && !old.stretch
    // "10 seconds, not 20"
    const isLength =
      old?.is === 'unknown' &&
      senses[old.from]?.is === 'number' &&
      before.some((piece) => piece.is === 'wish' && piece.wishes.seconds !== undefined)
    const isThing = old?.is === 'thing' && isOnlyCompared(old, before, isNew)
    if (!old || !(isLook || isLength || isThing)) continue
    // "A wide one" was read together with its look.
    for (let place = at; place < pieces.length; place += 1) {
      const piece = pieces[place]
      if (!piece || (place > next && piece.to !== old.to)) break
      all[place] = { is: 'talk', from: piece.from, to: piece.to }
    }
    const last = before.findLastIndex(({ is }) => is === 'thing')
    const kept = before[last]
    // "One instead of two" counts what is there.
    if (kept?.is === 'thing' && !kept.thing.media && last === before.length - 1)
      all[start + 1 + last] = { ...kept, thing: { ...kept.thing, isBare: true } }
  }
  return all
}

/** Whether a thing names no other product, and only tells what the one before it is not */
function isOnlyCompared(
  { thing }: Extract<Piece, { is: 'thing' }>,
  before: readonly Piece[],
  isNew: boolean,
) {
  const isNamed = before.some(
    (piece) => piece.is === 'product' || (piece.is === 'thing' && piece.thing.slugs.length > 0),
  )
  const hasThing = before.some(({ is }) => is === 'thing')
  const isPlain =
    !thing.isThe && thing.nth === undefined && !thing.isOther && thing.slugs.length === 0
  const isCount = thing.count !== undefined && !thing.media
  return hasThing && isPlain && (isCount || (isNew && thing.isArticle === true && !isNamed))
}

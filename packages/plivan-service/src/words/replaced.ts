import { type About, isSign, type Piece } from './pieces.ts'

/**
 * Skips what follows "instead of" in "square instead of wide" and "a picture instead of a video of
 * the mug". Any words after it describe the replacement.
 */
export function withoutReplaced(pieces: readonly Piece[], { isNew, senses }: About): Piece[] {
  const all = [...pieces]
  for (const [at, sign] of pieces.entries()) {
    const isInstead = isSign(sign, 'instead of') || senses[sign.from]?.plain === 'rather than'
    const old = pieces[at + 1]
    const before = pieces.slice(0, at)
    // "10 seconds, not 20"
    const isLength =
      isSign(sign, 'refuse') &&
      old?.is === 'unknown' &&
      senses[old.from]?.is === 'number' &&
      before.some((piece) => piece.is === 'wish' && piece.wishes.seconds !== undefined)
    if (!old || !(isInstead || isLength)) continue
    const isOnlyKind =
      isNew &&
      old.is === 'thing' &&
      old.thing.isArticle &&
      old.thing.slugs.length === 0 &&
      before.some(({ is }) => is === 'thing') &&
      !before.some(({ is }) => is === 'product')
    if (old.is !== 'wish' && !isOnlyKind && !isLength) continue
    // "A wide one" was read together with its look.
    for (const [place, { from, to }] of pieces.entries())
      if (place >= at && to <= old.to) all[place] = { is: 'talk', from, to }
  }
  return all
}

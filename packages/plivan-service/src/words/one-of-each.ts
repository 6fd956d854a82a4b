import { type About, isSign, type Piece } from './pieces.ts'

type Look = Extract<Piece, { is: 'wish' }>

/**
 * Returns the looks that are listed after a thing, if its sentence says nothing else: "of the mug,
 * square and wide"
 */
function looksBehind(pieces: readonly Piece[], at: number): Look[] {
  const end = pieces.findIndex((piece, place) => place > at && isSign(piece, 'stop'))
  const behind = pieces.slice(at + 1, end < 0 ? undefined : end)
  const looks = behind.filter((piece) => piece.is === 'wish' && !piece.isPurpose) as Look[]
  const isPlain = behind.every(({ is }) => /^(?:wish|talk|sign|product)$/.test(is))
  // "Two videos of the mug and the lamp, square and wide" is ambiguous.
  const isOfOne = behind.filter(({ is }) => is === 'product').length < 2
  const keys = new Set(looks.map(({ wishes }) => Object.keys(wishes).join(' ')))
  return isPlain && isOfOne && keys.size === 1 ? looks : []
}

/** "Two videos, square for Instagram and wide for YouTube" means one of each. */
export function withOneOfEach(pieces: readonly Piece[], { senses, isNew }: About): Piece[] {
  const apart = new Set<Piece>()
  return pieces.flatMap((piece, at): Piece[] => {
    const { from } = piece
    if (apart.has(piece))
      return [{ is: 'thing', thing: { slugs: [], count: 1, isBare: false }, from, to: from }, piece]
    if (piece.is !== 'thing' || pieces[at + 1]?.to === piece.to) return [piece]
    const looks = looksBehind(pieces, at)
    // "Videos of the mug" gives no number, so there is one for each look.
    const isSome = isNew && piece.thing.media && senses[piece.to - 1]?.plain.endsWith('s')
    const count = piece.thing.count ?? (isSome ? looks.length : 1)
    if (looks.length < 2 || count !== looks.length) return [piece]
    for (const look of looks) apart.add(look)
    return [{ ...piece, thing: { ...piece.thing, count } }]
  })
}

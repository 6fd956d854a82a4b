import { type About, type Piece, isSign } from './pieces.ts'

type Look = Extract<Piece, { is: 'wish' }>

const keyOf = ({ wishes }: Look) => Object.keys(wishes).join(' ')
const isSame = (one: Look, other: Look) =>
  JSON.stringify(one.wishes) === JSON.stringify(other.wishes)

/** The looks that are listed behind a place, each with the place that it is for: "square for Instagram and wide" */
function looksBehind(pieces: readonly Piece[], at: number) {
  const looks: { look: Look; at: number }[] = []
  let names = 0
  for (let place = at; place < pieces.length; place += 1) {
    const piece = pieces[place]
    const last = looks.at(-1)
    if (piece?.is === 'wish' && !piece.stretch) {
      const isOther = last && keyOf(last.look) !== keyOf(piece)
      // "20 seconds for YouTube"
      if (isOther && !piece.isPurpose) return []
      if (!isOther && !(last && isSame(last.look, piece))) looks.push({ look: piece, at: place })
    } else if (isSign(piece, 'stop')) break
    else if (piece?.is === 'product') {
      // "Two videos of the mug and the lamp, square and wide" may mean anything.
      names += 1
      if (names > 1 || looks.length > 0) return []
    } else if (piece?.is !== 'talk' && piece?.is !== 'sign') return []
  }
  return looks
}

/** "Two videos, square for Instagram and wide for YouTube" are one of each. */
export function withOneOfEach(pieces: readonly Piece[], { senses, isNew }: About): Piece[] {
  const all: Piece[] = []
  const begins = new Set<number>()
  for (const [at, piece] of pieces.entries()) {
    const { from } = piece
    if (begins.has(at))
      all.push({ is: 'thing', thing: { slugs: [], count: 1, isBare: false }, from, to: from })
    const isApart = piece.is === 'thing' && pieces[at + 1]?.to !== piece.to
    const looks = isApart ? looksBehind(pieces, at + 1) : []
    if (piece.is !== 'thing' || looks.length < 2) {
      all.push(piece)
      continue
    }
    const { thing } = piece
    // "Videos of the mug" are as many as their looks.
    const isSome = isNew && thing.media && !thing.isThe && senses[piece.to - 1]?.plain.endsWith('s')
    const count = thing.count ?? (isSome ? looks.length : 1)
    if (count === looks.length) for (const look of looks) begins.add(look.at)
    all.push(count === looks.length ? { ...piece, thing: { ...thing, count } } : piece)
  }
  return all
}

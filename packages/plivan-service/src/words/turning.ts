import { type Piece, isSign } from './pieces.ts'
import { means, type Sense, isWord } from './senses.ts'

const TURNING =
  /^(?:if|unless|whether|when|while|or|either|especially|mostly|ignore|scrap|leave|kidding)$/

/** "Not bad" and "not sure" express an opinion. */
const isDoubt = (sense?: Sense) => isWord(sense, 'bad', 'sure', 'keen', 'happy', 'what')

const productsOf = (pieces: readonly Piece[]) =>
  pieces.flatMap((piece) => (piece.is === 'product' ? piece.slugs : []))

/**
 * Whether a clause that cannot be followed may reverse or limit the wishes next to it: "brighter,
 * except the lid", "slower, at the end", "brighter. Actually, forget it", "the lamp brighter, the
 * mug …"
 */
export function mayReverse(
  clause: readonly Piece[],
  others: readonly Piece[],
  senses: readonly Sense[],
) {
  // "But only the first half"
  const from = clause[0]?.from ?? 0
  const words = senses.slice(Math.max(0, from - 1), clause.at(-1)?.to)
  const [first] = clause.filter((piece) => !isSign(piece, 'stop', 'pause'))
  const named = productsOf(others)
  return (
    words.some(
      (sense, at) =>
        sense.is === 'number' ||
        TURNING.test(sense.plain) ||
        sense.plain === 'only' ||
        (means(sense, 'refuse', 'text', 'instead', 'until') && !isDoubt(words[at + 1])),
    ) ||
    isSign(first, 'in', 'of') ||
    // "A darker background and a lighter lid"
    clause.some(({ is }) => is === 'wish' || is === 'line' || is === 'offer') ||
    (named.length > 0 && productsOf(clause).some((slug) => !named.includes(slug)))
  )
}

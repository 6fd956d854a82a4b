import { type Direction, directionOf, levelsOf } from '../entry/direction.ts'
import { type Html, html, type Part } from './html.ts'

/** A word, or a part of one that runs in one direction. */
export interface Piece {
  text: string
  /** Which word of the text it belongs to. */
  word: number
  fromRight: boolean
}

interface Options {
  /** Whether a price is drawn as two words, which still stand on one line. */
  parted?: boolean
  /** Of the text that this one is a line of. */
  direction?: Direction | undefined
}

/**
 * Draws each word of a text in a box of its own, and has the boxes stand as the words of a plain text
 * would. By itself a browser orders boxes without looking into them: it would turn the two words of a
 * name in the other script, and put a number on the wrong side of it.
 */
export function inReadingOrder(
  text: string,
  draw: (piece: Piece) => Html,
  { parted = false, direction = directionOf(text) }: Options = {},
) {
  const ground = direction === 'rtl' ? 1 : 0
  /** The letters in a box run as its surroundings do. */
  const drawPiece = (piece: string, level: number, word: number) => {
    const drawn = draw({ text: piece, word, fromRight: level % 2 === 1 })
    return level % 2 === ground
      ? drawn
      : html`<span dir="${ground ? 'ltr' : 'rtl'}">${drawn}</span>`
  }
  const blank = parted ? /\s/ : / /
  let level = ground
  let word = 0
  const words: Part[][] = [[]]
  for (const piece of piecesOf(text, levelsOf(text, direction), blank)) {
    words.at(-1)?.push(turn(level, piece.level))
    level = piece.level
    if (piece.text === ' ') words.push([])
    else words.at(-1)?.push(piece.text.trim() ? drawPiece(piece.text, level, word) : piece.text)
    if (blank.test(piece.text)) word += 1
  }
  words.at(-1)?.push(turn(level, ground))
  return words.map((parts, n) => {
    // Between two boxes a line could end.
    const isWhole = parts.filter(Boolean).length > 1
    return html`${n > 0 && ' '}${isWhole ? html`<span class="whole">${parts}</span>` : parts}`
  })
}

/** Cuts a text at its blanks, and where the direction changes. */
function piecesOf(text: string, levels: Uint8Array, blank: RegExp) {
  const pieces: { text: string; level: number }[] = []
  for (const [at, level] of levels.entries()) {
    const unit = text.charAt(at)
    const last = pieces.at(-1)
    if (last?.level === level && !blank.test(last.text + unit)) last.text += unit
    else pieces.push({ text: unit, level })
  }
  return pieces
}

/** Signs without a width, between which a text runs from the left, or from the right. */
const [FROM_LEFT, FROM_RIGHT, UNTIL_HERE] = ['\u2066', '\u2067', '\u2069']

/** What stands between a part of one level and the next one. */
function turn(from: number, to: number): string {
  if (to <= from) return UNTIL_HERE.repeat(from - to)
  return (from % 2 ? FROM_LEFT : FROM_RIGHT) + turn(from + 1, to)
}

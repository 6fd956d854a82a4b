import { type Direction, directionOf, bidiLevels } from '../entry/direction.ts'
import { type Html, html, type Part } from './html.ts'

/** A word, or the part of a word that runs in one direction. */
export interface Piece {
  text: string
  /** The index of the word in the text. */
  word: number
  fromRight: boolean
}

interface Options {
  /** True if a price is drawn as two words. They still stay on one line. */
  parted?: boolean
  /** The direction of the whole text, if `text` is only one of its lines. */
  direction?: Direction | undefined
}

/**
 * Draws each word of a text in its own box and keeps the boxes in the order of plain text. Browsers
 * order boxes without regard to their content: they would swap the two words of a name in the other
 * script, and put a number on the wrong side of it.
 */
export function drawInReadingOrder(
  text: string,
  draw: (piece: Piece) => Html,
  { parted = false, direction = directionOf(text) }: Options = {},
) {
  const ground = direction === 'rtl' ? 1 : 0
  /** The letters in a box inherit its direction, so a piece in the other direction sets its own. */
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
  for (const piece of piecesOf(text, bidiLevels(text, direction), blank)) {
    words.at(-1)?.push(turn(level, piece.level))
    level = piece.level
    if (piece.text === ' ') words.push([])
    else words.at(-1)?.push(piece.text.trim() ? drawPiece(piece.text, level, word) : piece.text)
    if (blank.test(piece.text)) word += 1
  }
  words.at(-1)?.push(turn(level, ground))
  return words.map((parts, n) => {
    // Keeps the boxes of one word together, because a line could break between them.
    const isWhole = parts.filter(Boolean).length > 1
    return html`${n > 0 && ' '}${isWhole ? html`<span class="whole">${parts}</span>` : parts}`
  })
}

/** Splits a text at its spaces and wherever the direction changes. */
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

/**
 * Invisible control characters: the first two start a left-to-right or right-to-left part, the
 * third ends it.
 */
const [FROM_LEFT, FROM_RIGHT, UNTIL_HERE] = ['\u2066', '\u2067', '\u2069']

/** The control characters between a part of one level and a part of another. */
function turn(from: number, to: number): string {
  if (to <= from) return UNTIL_HERE.repeat(from - to)
  return (from % 2 ? FROM_LEFT : FROM_RIGHT) + turn(from + 1, to)
}

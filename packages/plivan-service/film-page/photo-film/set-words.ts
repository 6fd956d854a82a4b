import type { Box } from '@plivan/ui/overlays/canvas.ts'
import { type Direction, directionOf, bidiLevels } from '@plivan/ui/overlays/direction.ts'
import { STRUCK } from '../../src/films/film-job.ts'

type Context = OffscreenCanvasRenderingContext2D

interface Letters {
  family: string
  weight: number
  /** As a share of the font size. */
  spacing: number
  /** Evens out font families that look larger or smaller at the same size. */
  scale: number
}

/** Each look has its own font. */
const LETTERS: readonly [Letters, ...Letters[]] = [
  { family: 'Inter', weight: 680, spacing: -0.045, scale: 1 },
  { family: 'Fraunces', weight: 560, spacing: -0.03, scale: 1.02 },
  { family: 'Bricolage Grotesque', weight: 720, spacing: -0.04, scale: 1.05 },
  { family: 'Instrument Serif', weight: 400, spacing: -0.025, scale: 1.26 },
]

export const lettersOf = (look: number) => LETTERS[look % LETTERS.length] ?? LETTERS[0]

export interface Placing {
  /** The font size, unless the text is too long for it. */
  size: number
  align: 'left' | 'center'
  /** The vertical position of the text in its box. */
  stands: 'top' | 'middle' | 'bottom'
}

interface SetWord {
  text: string
  x: number
  y: number
  /** The length of the line through a struck-out word. */
  struck?: number
}

interface SetText {
  words: SetWord[]
  size: number
  /** The width of the longest line. */
  width: number
  letters: Letters
  /**
   * The direction of the text's first letter, so that "50%" and "!" appear where a reader expects
   * them.
   */
  direction: Direction
  /** The upper and the lower end of the text. */
  top: number
  bottom: number
}

const LINE = 1.06
const SMALLER = 0.94

/** Breaks a text into lines that fit into a box, and makes it smaller if necessary. */
export function setText(
  context: Context,
  text: string,
  letters: Letters,
  box: Box,
  { size: sizeMax, align, stands }: Placing,
): SetText {
  let size = sizeMax * letters.scale
  let rows = wrapped(context, text, letters, size, box.w)
  while (size > sizeMax / 5 && !fits(context, rows, size, box)) {
    size *= SMALLER
    rows = wrapped(context, text, letters, size, box.w)
  }
  const height = rows.length * size * LINE
  const room = box.h - height
  const top = box.y + { top: 0, middle: room / 2, bottom: room }[stands]
  const widths = rows.map((row) => widthOf(context, row))
  const width = Math.max(0, ...widths)
  const direction = directionOf(text)
  /** The share of a line's free space that lies to the left of it. */
  const before = align === 'center' ? 0.5 : direction === 'rtl' ? 1 : 0
  const left = align === 'center' ? box.x + (box.w - width) / 2 : box.x
  const words = rows.flatMap((row, at) => {
    const start = left + before * (width - (widths[at] ?? 0))
    const y = top + size * (0.83 + LINE * at)
    // Words that run from right to left are only placed correctly when the line is drawn as a
    // whole.
    if (bidiLevels(row, direction).some(Boolean)) return [{ text: row, x: start, y }]
    return row.split(' ').map((word, place, all) => {
      const earlier = all.slice(0, place).map((each) => `${each} `)
      const text = plain(word)
      const struck = text === word ? undefined : widthOf(context, text)
      return { text, x: start + widthOf(context, earlier.join('')), y, struck }
    })
  })
  return { words, size, width, letters, direction, top, bottom: top + height }
}

/** Removes strike-through characters. Fonts render them badly, so the line is drawn separately. */
const plain = (text: string) => text.replaceAll(STRUCK, '')

const widthOf = (context: Context, text: string) => context.measureText(plain(text)).width

const fits = (context: Context, rows: string[], size: number, { w, h }: Box) =>
  rows.length * size * LINE <= h && rows.every((row) => widthOf(context, row) <= w)

/** Breaks each line of a text into as few rows as possible, of about the same length. */
function wrapped(context: Context, text: string, letters: Letters, size: number, width: number) {
  takeLetters(context, letters, size)
  const lines = text.trim().split('\n').map(partsOf)
  const breakAt = (room: number) =>
    lines.flatMap((parts) =>
      parts
        .reduce<string[]>((rows, part) => {
          const longer = `${rows.at(-1) ?? ''}${part}`
          if (rows.length > 0 && widthOf(context, longer.trimEnd()) <= room) rows.pop()
          else return [...rows, part]
          return [...rows, longer]
        }, [])
        .map((row) => row.trimEnd()),
    )
  const rows = breakAt(width)
  let best = rows
  for (let room = width; room > width / 3; room *= 0.96) {
    const narrower = breakAt(room)
    if (narrower.length > rows.length) break
    best = narrower
  }
  return best
}

/** Splits a line where it may break. Each part keeps the space that follows it. */
const partsOf = (line: string) =>
  line
    .trim()
    .replace(/\s+/g, ' ')
    .split(/(?<= )/)
    .flatMap(partsWithoutSpaces)

const segmenter = new Intl.Segmenter('ja', { granularity: 'word' })
const UNSPACED_WORD = /^[「『（\p{sc=Han}\p{sc=Hiragana}\p{sc=Katakana}\p{sc=Thai}]/u
/** "1,500円" stays together, even struck out, and so does an opening mark with its word. */
const NO_BREAK_AFTER = /[\p{Ps}\p{Pi}"#\d\u0336]$/u

/** Japanese, Chinese and Thai have no spaces between words. Other texts stay in one piece. */
const partsWithoutSpaces = (text: string) =>
  [...segmenter.segment(text)].reduce<string[]>(
    (parts, { segment }) => {
      const before = parts.pop() ?? ''
      const isBreak = before && UNSPACED_WORD.test(segment) && !NO_BREAK_AFTER.test(before)
      return [...parts, ...(isBreak ? [before, segment] : [before + segment])]
    },
    [''],
  )

function takeLetters(context: Context, { family, weight, spacing }: Letters, size: number) {
  context.font = `${weight} ${size}px "${family}", Inter, "Film Emoji", sans-serif`
  context.letterSpacing = `${spacing * size}px`
  context.textAlign = 'left'
  context.fontKerning = 'normal'
}

const RISE_SECONDS = 0.45
const WORD_DELAY_SECONDS = 0.085
/** The last word starts to appear within this time, however long the text is. */
const ALL_SECONDS = 0.9

/** Draws a text whose words appear one after another. */
export function drawText(context: Context, text: SetText, colour: string, seconds: number) {
  takeLetters(context, text.letters, text.size)
  context.direction = text.direction
  context.fillStyle = colour
  const delay = Math.min(WORD_DELAY_SECONDS, ALL_SECONDS / text.words.length)
  for (const [place, word] of text.words.entries()) {
    const shown = easeOut(seconds - place * delay)
    if (shown === 0) continue
    context.globalAlpha = shown
    const y = word.y + (1 - shown) * text.size * 0.32
    context.fillText(word.text, word.x, y)
    if (word.struck) {
      const [height, beyond] = [0.075 * text.size, 0.06 * text.size]
      context.fillRect(word.x - beyond, y - 0.4 * text.size, word.struck + 2 * beyond, height)
    }
  }
  context.globalAlpha = 1
  context.direction = 'ltr'
}

export const easeOut = (seconds: number) =>
  1 - (1 - Math.min(1, Math.max(0, seconds / RISE_SECONDS))) ** 3

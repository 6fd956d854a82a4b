import type { Box } from '@plivan/ui/overlays/canvas.ts'
import { type Direction, directionOf, levelsOf } from '@plivan/ui/overlays/direction.ts'
import { STRUCK } from '../../src/films/film-job.ts'

type Context = OffscreenCanvasRenderingContext2D

interface Letters {
  family: string
  weight: number
  /** In parts of the letters' height. */
  spacing: number
  /** Families look larger or smaller at the same size. */
  scale: number
}

/** Each look has letters of its own. */
const LETTERS: readonly [Letters, ...Letters[]] = [
  { family: 'Inter', weight: 680, spacing: -0.045, scale: 1 },
  { family: 'Fraunces', weight: 560, spacing: -0.03, scale: 1.02 },
  { family: 'Bricolage Grotesque', weight: 720, spacing: -0.04, scale: 1.05 },
  { family: 'Instrument Serif', weight: 400, spacing: -0.025, scale: 1.26 },
]

export const lettersOf = (look: number) => LETTERS[look % LETTERS.length] ?? LETTERS[0]

export interface Placing {
  /** The height of the letters, unless the text is too long for it. */
  size: number
  align: 'left' | 'center'
  /** Whether the text begins at the top of its box, stands in its middle or ends at its bottom. */
  stands: 'top' | 'middle' | 'bottom'
}

interface SetWord {
  text: string
  x: number
  y: number
  /** How long the line through it is. */
  struck?: number
}

interface SetText {
  words: SetWord[]
  size: number
  /** Of the longest line. */
  width: number
  letters: Letters
  /** As its first letter runs, so that "50%" and "!" stand where a reader expects them. */
  direction: Direction
  /** The part of the box that it takes. */
  top: number
  bottom: number
}

const LINE = 1.06
const SMALLER = 0.94

/** Finds the lines of a text that fit into a box, as large as they can be. */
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
  /** How much of the room beside a line lies before it. */
  const before = align === 'center' ? 0.5 : direction === 'rtl' ? 1 : 0
  const left = align === 'center' ? box.x + (box.w - width) / 2 : box.x
  const words = rows.flatMap((row, at) => {
    const start = left + before * (width - (widths[at] ?? 0))
    const y = top + size * (0.83 + LINE * at)
    // Only a whole line puts words that run from right to left where they belong.
    if (levelsOf(row, direction).some(Boolean)) return [{ text: row, x: start, y }]
    return row.split(' ').map((word, place, all) => {
      const earlier = all.slice(0, place).map((each) => `${each} `)
      const text = plain(word)
      const struck = text === word ? undefined : widthOf(context, text)
      return { text, x: start + widthOf(context, earlier.join('')), y, struck }
    })
  })
  return { words, size, width, letters, direction, top, bottom: top + height }
}

/** Fonts have no good line through a letter, so that it is drawn. */
const plain = (text: string) => text.replaceAll(STRUCK, '')

const widthOf = (context: Context, text: string) => context.measureText(plain(text)).width

const fits = (context: Context, rows: string[], size: number, { w, h }: Box) =>
  rows.length * size * LINE <= h && rows.every((row) => widthOf(context, row) <= w)

/** Breaks each line of a text into as few as possible, and those as equally long as possible. */
function wrapped(context: Context, text: string, letters: Letters, size: number, width: number) {
  takeLetters(context, letters, size)
  const lines = text
    .trim()
    .split('\n')
    .map((line) => line.trim().split(/\s+/))
  const breakAt = (room: number) =>
    lines.flatMap((words) =>
      words.reduce<string[]>((rows, word) => {
        const longer = rows.length > 0 ? `${rows.at(-1)} ${word}` : word
        if (rows.length > 0 && widthOf(context, longer) <= room) rows.pop()
        else return [...rows, word]
        return [...rows, longer]
      }, []),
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

function takeLetters(context: Context, { family, weight, spacing }: Letters, size: number) {
  context.font = `${weight} ${size}px "${family}", Inter, "Film Emoji", sans-serif`
  context.letterSpacing = `${spacing * size}px`
  context.textAlign = 'left'
  context.fontKerning = 'normal'
}

const RISE_SECONDS = 0.45
const WORD_DELAY_SECONDS = 0.085
/** Long texts are there as soon as short ones. */
const ALL_SECONDS = 0.9

/** The words come up one after another, and stay. */
export function drawText(context: Context, text: SetText, colour: string, seconds: number) {
  takeLetters(context, text.letters, text.size)
  context.direction = text.direction
  context.fillStyle = colour
  const delay = Math.min(WORD_DELAY_SECONDS, ALL_SECONDS / text.words.length)
  for (const [place, word] of text.words.entries()) {
    const shown = risen(seconds - place * delay)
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

/** Fast at first, then slower. */
export const risen = (seconds: number) =>
  1 - (1 - Math.min(1, Math.max(0, seconds / RISE_SECONDS))) ** 3

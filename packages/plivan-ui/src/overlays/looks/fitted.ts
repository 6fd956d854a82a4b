import type { Direction } from '../entry/direction.ts'
import { wordsOf } from './figures.ts'
import { html, type Part } from './html.ts'
import { charactersOf } from './letters.ts'

/** The usual width of a letter, as a share of the font size. */
const USUAL = 0.56
/**
 * The narrowest and widest letters to expect, as multiples of the usual width. Texts start large
 * because `fitAll` only shrinks them.
 */
const NARROW = 0.6
const WIDE = 1.1

/** Texts whose letters would be smaller than this on one line are broken into several lines. */
const SMALLEST_IN_LINE = 28
/** Texts that would shrink to less than this share of their size are broken into lines too. */
const LEAST_SHARE = 0.28
/** The smallest readable letter size. */
const SMALLEST = 15
const HEIGHT = 110

interface Room {
  /** The maximum height of all lines together. */
  height?: number
  /** The letter width of this look, as a share of the font size. */
  letter?: number
  /** The direction of the whole text, if `text` is only one of its lines. */
  direction?: Direction | undefined
}

/**
 * A headline with letters of `size` pixels, or smaller if it would be wider than `width`. Long
 * headlines are broken into lines.
 */
export function fitted(
  width: number,
  size: number,
  text: string,
  content: Part = text,
  { height = HEIGHT, letter = USUAL, direction }: Room = {},
) {
  const room = Math.round(width)
  const { cls, start } = setting(room, height, size, letter, text)
  const letters = Math.max(SMALLEST, Math.min(size, start)).toFixed(1)
  return html`<span
    class="${cls}"
    dir="${direction ?? 'auto'}"
    data-fit="${room}"
    style="--fs:${letters}px;--fw:${room}px"
    >${content}</span
  >`
}

/** Decides whether a text gets one line or several, and its initial letter size. */
function setting(width: number, height: number, size: number, letter: number, text: string) {
  const length = Math.max(1, charactersOf(text).length)
  const longest = Math.max(1, ...wordsOf(text).map((word) => charactersOf(word).length))
  const filled = Math.sqrt((width * height) / (letter * length))
  if (width / (WIDE * letter * longest) < SMALLEST) return { cls: 'fit lines', start: filled }

  const inLine = width / (letter * length)
  const least = Math.max(Math.min(size, SMALLEST_IN_LINE), LEAST_SHARE * size)
  const largest = (letters: number) => width / (NARROW * letter * letters)
  if (longest === length || inLine >= least) return { cls: 'fit', start: largest(length) }
  return { cls: 'fit lines', start: Math.min(filled, largest(longest)) }
}

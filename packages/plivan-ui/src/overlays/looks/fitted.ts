import type { Direction } from '../entry/direction.ts'
import { wordsOf } from './figures.ts'
import { html, type Part } from './html.ts'
import { charactersOf } from './letters.ts'

/** The usual width of a letter, as a share of the font size. */
const USUAL = 0.56
/**
 * The narrowest and the widest letters to expect, as shares of the usual width. Texts start large
 * because `fitAll` only shrinks them.
 */
const NARROW = 0.6
const WIDE = 1.1

/** A text whose letters would be smaller than this on one line is broken into several. */
const SMALLEST_IN_LINE = 28
/** So is a text that would shrink to less than this share of its size. */
const LEAST_SHARE = 0.28
/** Smaller letters cannot be read. */
const SMALLEST = 15
const HEIGHT = 110

interface Room {
  /** The largest height of several lines together. */
  height?: number
  /** The width of this look's letters, as a share of the font size. */
  letter?: number
  /** The direction of the whole text, if this is only one line of it. */
  direction?: Direction | undefined
}

/**
 * A headline in letters of `size` pixels, smaller where it would be wider than `width`. A long one
 * is broken into lines.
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

/** Whether a text gets one line or several, and the letter size to start with. */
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

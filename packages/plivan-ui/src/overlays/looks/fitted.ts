import type { Direction } from '../entry/direction.ts'
import { wordsOf } from './figures.ts'
import { html, type Part } from './html.ts'
import { charactersOf } from './letters.ts'

/** How wide letters usually are, in heights. */
const USUAL = 0.56
/** The narrowest letters, and the widest of a word, as shares of that. The kit only shrinks a text. */
const NARROW = 0.6
const WIDE = 1.1

/** A text whose letters would come out smaller than this in one line gets several. */
const SMALLEST_IN_LINE = 28
/** So does a headline that would shrink to less than this share of its size. */
const LEAST_SHARE = 0.28
/** Smaller letters cannot be read. */
const SMALLEST = 15
const HEIGHT = 110

interface Room {
  /** How high several lines may become together. */
  height?: number
  /** How wide the letters of this look are, in heights. */
  letter?: number
  /** Of the text that this one is a line of. */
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

/** Whether a text gets one line or several, and the largest letters to begin with. */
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

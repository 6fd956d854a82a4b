import { html, type Part } from './html.ts'
import { charactersOf } from './letters.ts'

/** The narrowest letters are about this wide, in heights. The kit only ever shrinks a text. */
const NARROW = 0.34
const USUAL = 0.56

/** A text whose letters would come out smaller than this in one line gets several. */
const SMALLEST_IN_LINE = 28
/** As wide as the widest letters of a word usually are on average, in heights. */
const WIDE = 0.62
/** Smaller letters cannot be read. */
const SMALLEST = 15
/** How high several lines may become together. */
const HEIGHT = 110

/**
 * A headline in letters of `size` pixels, smaller where it would be wider than `room`. A long one
 * is broken into lines, inside a word if need be.
 */
export function fitted(
  room: number,
  size: number,
  text: string,
  content: Part = text,
  height = HEIGHT,
) {
  const width = Math.round(room)
  const length = Math.max(1, charactersOf(text).length)
  const inLine = width / (USUAL * length)
  const breaks = inLine < Math.min(size, SMALLEST_IN_LINE)
  const start = breaks ? sizeInLines(width, height, text) : width / (NARROW * length)
  const letters = Math.max(SMALLEST, Math.min(size, start)).toFixed(1)
  return html`<span
    class="fit${breaks && ' lines'}"
    dir="auto"
    data-fit="${width}"
    style="--fs:${letters}px;--fw:${width}px"
    >${content}</span
  >`
}

/** Fills the lines, but breaks a word only if it would be too small in one piece. */
function sizeInLines(width: number, height: number, text: string) {
  const filled = Math.sqrt((width * height) / (USUAL * charactersOf(text).length))
  const longest = Math.max(...text.split(/\s+/).map((word) => charactersOf(word).length))
  const whole = width / (WIDE * longest)
  return whole < SMALLEST ? filled : Math.min(filled, whole)
}

import { html, type Part } from './html.ts'
import { charactersOf } from './letters.ts'

/** The narrowest letters are about this wide, in heights. The kit only ever shrinks a text. */
const NARROW = 0.34
const USUAL = 0.56

/** A text whose letters would come out smaller than this in one line gets several. */
const SMALLEST_IN_LINE = 28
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
  const start = breaks ? Math.sqrt((width * height) / (USUAL * length)) : width / (NARROW * length)
  const letters = Math.max(15, Math.min(size, start)).toFixed(1)
  return html`<span
    class="fit${breaks && ' lines'}"
    dir="auto"
    data-fit="${width}"
    style="--fs:${letters}px;--fw:${width}px"
    >${content}</span
  >`
}

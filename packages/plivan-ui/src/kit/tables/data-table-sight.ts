import { type RefObject, useLayoutEffect, useState } from 'react'
import { flushSync } from 'react-dom'
import { watchSizes } from '../watch/sizes.ts'

/** Lines this far outside the window are drawn too, so that scrolling finds them ready. */
const MARGIN_PX = 400

interface Span {
  first: number
  last: number
}

/** Enough for the first drawing, before anything can be measured. */
const FIRST_LINES: Span = { first: 0, last: 20 }

/**
 * The lines near the window, whatever scrolls to bring them there: the page or the table itself.
 * `tops` holds the upper edge of each line and, last, the end of them all.
 *
 * Where the items of a list move from line to line, `starts` holds the first item of each line and, last,
 * their number. The items in sight then stay drawn until it is known which lines are in sight now.
 */
export function useLinesInSight(
  body: RefObject<HTMLElement | null>,
  tops: readonly number[],
  starts?: readonly number[],
) {
  /** Of items, if these move. */
  const [span, setSpan] = useState(FIRST_LINES)
  useLayoutEffect(() => {
    const element = body.current
    if (!element) return
    const measure = () =>
      setSpan((known) => {
        const { top } = element.getBoundingClientRect()
        const lines = linesBetween(tops, -top - MARGIN_PX, window.innerHeight - top + MARGIN_PX)
        const found = starts ? itemsOf(lines, starts) : lines
        return found.first === known.first && found.last === known.last ? known : found
      })
    // Drawn at once, since the next frame already shows the new place.
    const follow = () => flushSync(measure)
    measure()
    // Scrolling does not bubble, but can be caught on its way down.
    window.addEventListener('scroll', follow, { capture: true, passive: true })
    // What grows or leaves above the table moves it, and changes the size of something around both.
    const around: Element[] = []
    for (let one: Element | null = element; one; one = one.parentElement) around.push(one)
    const stopSizes = watchSizes(around, measure)
    return () => {
      window.removeEventListener('scroll', follow, { capture: true })
      stopSizes()
    }
  }, [body, tops, starts])
  return starts ? linesOf(span, starts) : span
}

const itemsOf = ({ first, last }: Span, starts: readonly number[]): Span => ({
  first: starts[first] ?? 0,
  last: (starts[last + 1] ?? 1) - 1,
})

function linesOf({ first, last }: Span, starts: readonly number[]): Span {
  const lineOf = (item: number) => countWhile(starts, (start) => start <= item) - 1
  return { first: lineOf(first), last: lineOf(last) }
}

/** The first and the last line that have a part between two heights. */
export function linesBetween(tops: readonly number[], from: number, to: number): Span {
  const count = tops.length - 1
  const inside = (line: number) => Math.max(0, Math.min(line, count - 1))
  return {
    first: inside(countWhile(tops, (top) => top <= from) - 1),
    last: inside(countWhile(tops, (top) => top < to) - 1),
  }
}

/** How many of the rising heights, from the first on, satisfy a test. */
function countWhile(tops: readonly number[], test: (top: number) => boolean) {
  let [low, high] = [0, tops.length]
  while (low < high) {
    const middle = (low + high) >> 1
    if (test(tops[middle] ?? 0)) low = middle + 1
    else high = middle
  }
  return low
}

/**
 * The lines to draw, in order: those in sight, and wherever it is the one that has the focus, which
 * would be lost with it, between the two that the keys lead to.
 */
export function drawnLines({ first, last }: Span, count: number, focused: number) {
  const lines = new Set(focused < 0 ? [] : [focused - 1, focused, focused + 1])
  for (let line = first; line <= last; line += 1) lines.add(line)
  return [...lines].filter((line) => line >= 0 && line < count).sort((a, b) => a - b)
}

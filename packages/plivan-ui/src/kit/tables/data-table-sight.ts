import { type RefObject, useLayoutEffect, useState } from 'react'
import { flushSync } from 'react-dom'
import { watchSizes } from '../watch/sizes.ts'

/** Lines this far outside the window are rendered too, so that scrolling shows no gaps. */
const MARGIN_PX = 400

interface Span {
  first: number
  last: number
}

/** Used for the first render, before the layout can be measured. */
const FIRST_LINES: Span = { first: 0, last: 20 }

/**
 * Returns the first and last line near the window, whether the page or the table itself scrolls.
 * `tops` holds the top of each line, followed by the bottom of the last one.
 *
 * If the items of a list can move between lines, `starts` holds the index of the first item of each
 * line, followed by the number of items. The visible items then stay rendered until the lines have
 * been measured again.
 */
export function useLinesInSight(
  body: RefObject<HTMLElement | null>,
  tops: readonly number[],
  starts?: readonly number[],
) {
  /** Counts items instead of lines if `starts` is given. */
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
    // Renders synchronously, since the next frame already shows the new scroll position.
    const follow = () => flushSync(measure)
    measure()
    // Scroll events do not bubble, but can be captured.
    window.addEventListener('scroll', follow, { capture: true, passive: true })
    // Content that grows or disappears above the table moves the table and resizes one of its
    // ancestors.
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

/** The first and the last line that are at least partly between two vertical positions. */
export function linesBetween(tops: readonly number[], from: number, to: number): Span {
  const count = tops.length - 1
  const inside = (line: number) => Math.max(0, Math.min(line, count - 1))
  return {
    first: inside(countWhile(tops, (top) => top <= from) - 1),
    last: inside(countWhile(tops, (top) => top < to) - 1),
  }
}

/**
 * Counts the positions that satisfy `test`, which must hold for the first ones only. `tops` must be
 * ascending.
 */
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
 * The lines to render, in order: the visible lines, and the focused line with its two neighbours,
 * even if it is scrolled out of view. Otherwise the focus would be lost, and the arrow keys could
 * not move to the neighbours.
 */
export function drawnLines({ first, last }: Span, count: number, focused: number) {
  const lines = new Set(focused < 0 ? [] : [focused - 1, focused, focused + 1])
  for (let line = first; line <= last; line += 1) lines.add(line)
  return [...lines].filter((line) => line >= 0 && line < count).sort((a, b) => a - b)
}

import { flushSync } from 'react-dom'

/**
 * Calls `measure` whenever one of the elements changes its size, and renders the result at once:
 * otherwise the page would show its old content at the new size for a moment. Callers measure once
 * themselves at the start.
 */
export function watchSizes(elements: Iterable<Element>, measure: () => void) {
  const observer = new ResizeObserver(() => flushSync(measure))
  // The browser reports an error if this starts while sizes are being reported.
  const beginning = requestAnimationFrame(() => {
    for (const element of elements) observer.observe(element)
  })
  return () => {
    cancelAnimationFrame(beginning)
    observer.disconnect()
  }
}

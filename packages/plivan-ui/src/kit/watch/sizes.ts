import { flushSync } from 'react-dom'

/**
 * Calls `measure` whenever one of the elements changes its size, and renders the result
 * synchronously: otherwise the page would briefly show its old content at the new size. Callers
 * have to measure once at the start themselves.
 */
export function watchSizes(elements: Iterable<Element>, measure: () => void) {
  const observer = new ResizeObserver(() => flushSync(measure))
  // The browser reports an error if observing starts while sizes are being reported.
  const beginning = requestAnimationFrame(() => {
    for (const element of elements) observer.observe(element)
  })
  return () => {
    cancelAnimationFrame(beginning)
    observer.disconnect()
  }
}

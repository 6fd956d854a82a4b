import { flushSync } from 'react-dom'

/**
 * Calls `measure` whenever one of the elements gets another size, and draws at once what that sets:
 * otherwise the page would be seen with its new size and its old content for a moment. Callers measure
 * once themselves before.
 */
export function watchSizes(elements: Iterable<Element>, measure: () => void) {
  const observer = new ResizeObserver(() => flushSync(measure))
  // The browser reports an error when this begins while sizes are being reported.
  const beginning = requestAnimationFrame(() => {
    for (const element of elements) observer.observe(element)
  })
  return () => {
    cancelAnimationFrame(beginning)
    observer.disconnect()
  }
}

import { type RefObject, useLayoutEffect, useState } from 'react'
import { prefersReducedMotion } from '../../lib/reduced-motion.ts'
import { watchSizes } from './sizes.ts'

interface ScrollEdges {
  /** Whether there is more content before or after the visible part. */
  before: boolean
  after: boolean
}

const NO_EDGES: ScrollEdges = { before: false, after: false }
/** On zoomed pages, scrolling ends at fractions of a pixel. */
const TOLERANCE = 2
/** Scrolls by less than the visible width, so that the last item in view stays in view. */
const STEP_SHARE = 0.8

/** For a strip that scrolls horizontally. `watch` is the data that its content depends on. */
export function useScrollEdges(row: RefObject<HTMLElement | null>, watch: unknown) {
  const [edges, setEdges] = useState(NO_EDGES)

  useLayoutEffect(() => {
    const strip = row.current
    if (!strip) return
    const measure = () =>
      setEdges((known) => {
        const found = scrollEdgesOf(strip)
        return found.before === known.before && found.after === known.after ? known : found
      })
    measure()
    strip.addEventListener('scroll', measure, { passive: true })
    const stopSizes = watchSizes([strip, ...strip.children], measure)
    return () => {
      strip.removeEventListener('scroll', measure)
      stopSizes()
    }
  }, [row, watch])

  function scroll(direction: -1 | 1) {
    const strip = row.current
    if (!strip) return
    strip.scrollBy({
      left: direction * scrollStepOf(strip.clientWidth) * (isRightToLeft(strip) ? -1 : 1),
      behavior: prefersReducedMotion() ? 'instant' : 'smooth',
    })
  }

  return { ...edges, scroll }
}

/** In right-to-left strips, `scrollLeft` counts down from 0. */
export function scrollEdgesOf(strip: Pick<Element, 'scrollLeft' | 'scrollWidth' | 'clientWidth'>) {
  const passed = Math.abs(strip.scrollLeft)
  const left = strip.scrollWidth - strip.clientWidth - passed
  return { before: passed > TOLERANCE, after: left > TOLERANCE }
}

const scrollStepOf = (visibleWidth: number) => Math.round(visibleWidth * STEP_SHARE)

const isRightToLeft = (element: Element) => getComputedStyle(element).direction === 'rtl'

import { type RefObject, useEffect } from 'react'

/** The space between the box and the toasts above it. */
const GAP_PX = 4

/** Keeps the toasts above a box at the bottom of the page, however tall the box grows. */
export function useToastLift(box: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const element = box.current
    if (!element) return
    const { style } = document.documentElement
    const sizes = new ResizeObserver(() =>
      style.setProperty('--toast-lift', `${element.offsetHeight + GAP_PX}px`),
    )
    sizes.observe(element)
    return () => {
      sizes.disconnect()
      style.removeProperty('--toast-lift')
    }
  }, [box])
}

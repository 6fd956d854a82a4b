import { useEffect, useRef } from 'react'
import { prefersReducedMotion } from '../../lib/reduced-motion.ts'

/** One sweep of the glint across the sheet's upper edge. */
export const RUNNING_LINE_MS = 2200

/** Shows that work is in progress in the sheet below. */
export function SheetRunningLine() {
  const glint = useRef<HTMLSpanElement>(null)
  useEffect(() => sweep(glint.current), [])
  return (
    <span
      data-slot="sheet-running-line"
      aria-hidden
      className="pointer-events-none absolute inset-x-0 top-0 z-10 h-0.5 overflow-hidden"
    >
      <span
        ref={glint}
        className="block h-full w-1/2 bg-linear-to-r from-transparent via-blue to-transparent"
      />
    </span>
  )
}

/** The line is decorative, so it stays still if the browser cannot animate it. */
function sweep(glint: HTMLElement | null) {
  if (prefersReducedMotion()) return
  try {
    const animation = glint?.animate(
      [{ transform: 'translateX(-100%)' }, { transform: 'translateX(200%)' }],
      { duration: RUNNING_LINE_MS, iterations: Infinity },
    )
    return () => animation?.cancel()
  } catch {
    return
  }
}

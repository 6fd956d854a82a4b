import './dot-field.css'
import { useEffect, useRef } from 'react'
import { useReducedMotion } from '../../../lib/reduced-motion.ts'
import { runDotField } from './run-field.ts'

const AFTER_ENTRANCE_MS = 250

/** The moving background of the sign-in window, under a soft glow. */
export function DotField() {
  const canvas = useRef<HTMLCanvasElement>(null)
  const still = useReducedMotion()

  useEffect(() => {
    let stop: (() => void) | undefined
    // Lets the window appear first, since drawing tens of thousands of dots takes a moment.
    const begin = setTimeout(() => {
      if (canvas.current) stop = runDotField(canvas.current, still)
    }, AFTER_ENTRANCE_MS)
    return () => {
      clearTimeout(begin)
      stop?.()
    }
  }, [still])

  return (
    <div aria-hidden className="peer pointer-events-none fixed inset-0 -z-10">
      {/* A canvas cannot change its context type, so each type gets a canvas of its own. */}
      <canvas key={String(still)} ref={canvas} className="dot-field size-full" />
    </div>
  )
}

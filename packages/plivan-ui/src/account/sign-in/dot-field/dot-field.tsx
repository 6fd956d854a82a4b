import './dot-field.css'
import { useEffect, useRef } from 'react'
import { useReducedMotion } from '../../../lib/reduced-motion.ts'
import { runDotField } from './run-field.ts'

/** The moving background of the sign-in window, under a soft glow. */
export function DotField() {
  const canvas = useRef<HTMLCanvasElement>(null)
  const still = useReducedMotion()

  useEffect(() => (canvas.current ? runDotField(canvas.current, still) : undefined), [still])

  return (
    <div
      aria-hidden
      className="pointer-events-none fixed inset-0 -z-10 bg-[radial-gradient(ellipse_42%_260px_at_50%_0,var(--home-glow-blue),transparent)]"
    >
      {/* A canvas keeps the kind of drawing that it began with. */}
      <canvas key={String(still)} ref={canvas} className="dot-field size-full" />
    </div>
  )
}

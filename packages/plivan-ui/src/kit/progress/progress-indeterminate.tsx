import { useEffect, useRef } from 'react'
import { cn } from '../../lib/cn.ts'
import { prefersReducedMotion } from '../../lib/reduced-motion.ts'

const BOUNCE_MS = 1800
const BARS = { build: 'bg-blue', amber: 'bg-amber' }

type IndeterminateProgressBarProps = {
  tone?: keyof typeof BARS
  label?: string
  className?: string
}

export function IndeterminateProgressBar({
  tone = 'build',
  label = 'Working',
  className,
}: IndeterminateProgressBarProps) {
  const bar = useRef<HTMLSpanElement>(null)
  useEffect(() => bounce(bar.current), [])
  return (
    <span
      data-slot="progress-indeterminate"
      role="progressbar"
      aria-label={label}
      className={cn('inline-block h-1 w-30 overflow-hidden rounded-pill bg-glass-3', className)}
    >
      <span
        ref={bar}
        className={cn('block h-full w-1/4 rounded-pill will-change-transform', BARS[tone])}
      />
    </span>
  )
}

function bounce(bar: HTMLElement | null) {
  if (!bar || typeof bar.animate !== 'function' || prefersReducedMotion()) return
  const animation = bar.animate(
    { transform: ['translateX(0)', 'translateX(300%)', 'translateX(0)'] },
    { duration: BOUNCE_MS, iterations: Infinity, easing: 'ease-in-out' },
  )
  // The bars follow the wall clock, so that they all move in step and do not jump when rendered
  // again.
  animation.currentTime = Date.now() % BOUNCE_MS
  // Cancelling the animation rejects this promise.
  animation.finished.catch(() => {})
  return () => animation.cancel()
}

import { type ReactNode, type RefObject, useRef } from 'react'
import { type LivePlayback, usePlayerTime } from '../../kit/player/live-playback.ts'
import { LABELS_WIDTH } from './lane.tsx'

interface PlayheadProps {
  live: LivePlayback
  pxPerSecond: number
  /** From the left edge of the lanes to the start of the film, in px. */
  offset: number
  /** The element that scrolls under the playhead. */
  scroller: RefObject<HTMLElement | null>
  /** The knob at its upper end. */
  children?: ReactNode
}

/**
 * The line over the lanes. Its position is set directly on the element for every frame, without a
 * render.
 */
export function Playhead({ live, pxPerSecond, offset, scroller, children }: PlayheadProps) {
  const line = useRef<HTMLDivElement>(null)
  usePlayerTime(live, (seconds) => {
    line.current?.style.setProperty('--at', String(seconds))
    if (!live.paused) keepInView(scroller.current, offset + seconds * pxPerSecond)
  })
  return (
    <div
      ref={line}
      className="pointer-events-none absolute inset-y-0 left-0 z-3 w-[1.5px] bg-ink-1"
      style={{ transform: `translateX(calc(${offset}px + var(--at, 0) * ${pxPerSecond}px))` }}
    >
      {children}
    </div>
  )
}

export const PlayheadKnob = () => (
  <span className="sticky top-[3px] -ml-1 block h-3 w-2.5 rounded-t-3 rounded-b-6 bg-ink-1" />
)

/** Scrolls when the playhead leaves the view, so that it is at the left edge again. */
function keepInView(scroller: HTMLElement | null, x: number) {
  if (!scroller || scroller.scrollWidth <= scroller.clientWidth) return
  // The labels cover the left edge of the lanes.
  const left = x - LABELS_WIDTH
  const isVisible = left >= scroller.scrollLeft && x <= scroller.scrollLeft + scroller.clientWidth
  if (!isVisible) scroller.scrollLeft = left
}

import { tenths, thousandths } from '../../kit/player/clips.ts'
import { clamp } from '../../lib/clamp.ts'
import { SHORTEST } from './times.ts'

/** An overlay or a caption line, with its times in seconds of the finished film. */
export interface Bar {
  start: number
  end: number
}

export const showsAt = ({ start, end }: Bar, seconds: number) => seconds >= start && seconds < end

/** How long after its start a caption line becomes visible, in seconds. */
const LINE_IN = 0.05

/** Returns the time to seek to so that a caption line is visible, or null if it already is. */
export const seekTimeForLine = ({ start, end }: Bar, seconds: number) =>
  seconds >= start + LINE_IN && seconds < end ? null : start + LINE_IN

/** The time after which most looks have fully appeared, in seconds. */
const LOOK_IN = 1.2

/** Returns the time to seek to so that an overlay is fully visible, or null if it already is. */
export function seekTimeForLayer({ start, end }: Bar, seconds: number) {
  const whole = Math.min(start + LOOK_IN, (start + end) / 2)
  return seconds >= whole && seconds < end ? null : whole
}

/** The part of a bar that is dragged. */
export type BarPart = 'start' | 'end' | 'move'

export function barDragged<Dragged extends Bar>(
  bar: Dragged,
  part: BarPart,
  dt: number,
  duration: number,
): Dragged {
  const { start, end } = bar
  if (duration <= 0) return bar
  if (part === 'start') {
    return { ...bar, start: clamp(tenths(start + dt), 0, Math.max(0, thousandths(end - SHORTEST))) }
  }
  if (part === 'end') {
    const least = Math.min(duration, thousandths(start + SHORTEST))
    return { ...bar, end: clamp(tenths(end + dt), least, duration) }
  }
  const length = Math.min(end, duration) - start
  const moved = clamp(tenths(start + dt), 0, Math.max(0, duration - length))
  return { ...bar, start: moved, end: thousandths(moved + length) }
}

import { DESIGN_DURATION_MAX } from '../entry/design-limits.ts'
import { numberIn, type Raw, refuse, shown } from './read-values.ts'

/** Reads a start and an end time. An end beyond the video's duration is cut to it. */
export function readSpan(raw: Raw, duration: number, where: string) {
  const start = numberIn(raw.start, 0, DESIGN_DURATION_MAX, 'the start', where)
  if (typeof raw.end !== 'number' || !Number.isFinite(raw.end)) {
    return refuse(`${where}: the end must be a number.`)
  }
  if (start >= duration) {
    return refuse(
      `${where}: it starts at ${shown(start)} s, after the video ends at ${shown(duration)} s.`,
    )
  }
  const end = Math.min(raw.end, duration)
  return end > start
    ? { start, end }
    : refuse(`${where}: it ends at ${shown(end)} s, not after it starts at ${shown(start)} s.`)
}

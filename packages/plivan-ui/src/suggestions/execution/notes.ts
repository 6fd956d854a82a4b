import type { AutonomyLevel } from '../engine/levels.ts'
import type { DoneBy } from '../marks/done-log.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'

const COPY = SUGGESTIONS_COPY.log

/** Who or what decided a change. */
export function noteFor(by: DoneBy, level: AutonomyLevel) {
  if (by === 'you') return COPY.approved
  return level === 'auto' ? COPY.autopilot : COPY.withinLimit
}

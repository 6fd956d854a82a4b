import { timeOf } from '../../model/time-of.ts'
import type { PlacePieces } from '../../parts/thread-parts.ts'
import { RunWork } from './run-work.tsx'

export const RUN_KEY = 'run'

/** Places the work of the run where it started, above everything that it makes. */
export const placeRun: PlacePieces = ({ snapshot: { ticket } }) => {
  const at = timeOf(ticket.execution.startedAt)
  return at > 0 ? [{ key: RUN_KEY, at, element: <RunWork ticket={ticket} /> }] : []
}

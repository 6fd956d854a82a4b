import type { PlivanEvent } from '@plivan/contract/events.ts'
import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import { groupBy } from '../../lib/group-by.ts'
import { isClickNote } from '../model/messages/note-times.ts'
import { HISTORY_COPY } from './history-copy.ts'
import { type MilestoneRow, milestone, outcomeWord } from './milestones.ts'
import { type StepRow, stepRows } from './step-rows.ts'

/** The events that end an attempt of a run. */
const TERMINAL_OUTCOMES: readonly string[] = [
  'execution.completed',
  'execution.failed',
  'execution.cancelled',
]
/** The events that put an attempt on hold. */
const PARKING_OUTCOMES: readonly string[] = [
  'execution.pending',
  'execution.waiting_input',
  'execution.waiting_review',
]

export type TimelineRow = StepRow | MilestoneRow

/** A chat's milestones, the steps of its latest run, and one row for each earlier attempt. */
export function buildTimeline(
  events: readonly PlivanEvent[],
  execution: TicketExecution,
  now: number,
): TimelineRow[] {
  const visible = events
    // Replies are shown in the chat itself.
    .filter((event) => event.type !== 'agent.replied' || isClickNote(event))
    .sort((a, b) => a.id - b.id)
  const { latest, earlier } = attemptsOf(visible, execution)
  const steps = stepRows(execution, latest.progress, latest.outcome, now)
  const [firstLine] = latest.progress
  const folded = new Set(earlier.flatMap(({ lines }) => lines))

  const rows: TimelineRow[] = []
  let placed = false
  for (const event of visible) {
    if (!placed && firstLine && event.id >= firstLine.id) {
      rows.push(...steps)
      placed = true
    }
    const isTold = folded.has(event) || isProgress(event)
    const row = isTold ? earlier.find((attempt) => attempt.event === event) : milestone(event)
    if (row) rows.push(row)
  }
  return placed ? rows : [...rows, ...steps]
}

/** The lines of the latest attempt, and a row for each one before it. */
function attemptsOf(visible: readonly PlivanEvent[], { attempts }: TicketExecution) {
  const attemptOf = ({ payload }: PlivanEvent) =>
    typeof payload.attempt === 'number' ? payload.attempt : Math.max(attempts, 1)
  const progress = groupBy(visible.filter(isProgress), attemptOf)
  const newest = Math.max(attempts, 0, ...progress.keys())

  /** The events of these types that follow the attempt's first progress line. */
  const eventsOf = (attempt: number, types: readonly string[]) => {
    const first = progress.get(attempt)?.[0]?.id ?? Infinity
    return visible.filter(
      (event) => types.includes(event.type) && event.id > first && attemptOf(event) === attempt,
    )
  }
  const outcomeOf = (attempt: number) => eventsOf(attempt, TERMINAL_OUTCOMES).at(-1) ?? null

  const earlier = [...progress].flatMap(([attempt, lines]) => {
    const outcome = outcomeOf(attempt)
    const parked = eventsOf(attempt, PARKING_OUTCOMES)
    const all = [...lines, ...parked, ...(outcome ? [outcome] : [])].sort((a, b) => a.id - b.id)
    return attempt === newest ? [] : (foldedAttempt(attempt, outcome, all) ?? [])
  })
  return {
    latest: { progress: progress.get(newest) ?? [], outcome: outcomeOf(newest) },
    earlier,
  }
}

const isProgress = ({ type }: PlivanEvent) => type === 'execution.progress'

function foldedAttempt(
  attempt: number,
  outcome: PlivanEvent | null,
  lines: PlivanEvent[],
): MilestoneRow | null {
  const [first] = lines
  return first
    ? {
        kind: 'milestone',
        key: `attempt-${attempt}`,
        at: first.at,
        label: HISTORY_COPY.earlierRun(outcomeWord(outcome)),
        tone: outcome?.type === 'execution.failed' ? 'fail' : 'info',
        event: first,
        lines,
      }
    : null
}

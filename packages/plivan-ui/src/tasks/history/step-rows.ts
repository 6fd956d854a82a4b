import type { PlivanEvent } from '@plivan/contract/events.ts'
import {
  atMetaLimit,
  type TicketExecution,
  waitsBehindOwnRuns,
  waitsForMeta,
  waitsForPlanner,
} from '@plivan/contract/records/execution.ts'
import { HISTORY_COPY } from './history-copy.ts'
import { assignLines } from './step-lines.ts'
import { type StepUsage, stepUsageOf } from './usage.ts'

export type StepStatus =
  | 'done'
  | 'running'
  | 'review'
  | 'waiting'
  | 'failed'
  | 'paused'
  | 'upcoming'

/** One step of a run's latest attempt. */
export interface StepRow {
  kind: 'step'
  key: string
  label: string
  status: StepStatus
  /** Why the step is waiting, or null. */
  waitingFor: keyof typeof HISTORY_COPY.waiting | null
  startedAt: string | null
  finishedAt: string | null
  durationMs: number | null
  /** What the step reported last. */
  latest: string | null
  /** The oldest first. */
  lines: PlivanEvent[]
  usage: StepUsage | null
}

/** `outcome` is the event that ended the attempt, if any did. */
export function stepRows(
  execution: TicketExecution,
  progress: readonly PlivanEvent[],
  outcome: PlivanEvent | null,
  now: number,
): StepRow[] {
  const steps = assignLines(progress, execution.steps)
  const usage = stepUsageOf(execution.usage)
  const isOver = outcome?.type === 'execution.completed' || execution.status === 'done'
  const lastStarted = steps.findLastIndex(({ lines }) => lines.length > 0)
  const named = steps.findIndex(({ key }) => key === execution.step)
  const current = named >= 0 ? named : Math.max(lastStarted, 0)

  let finishedBefore: string | null = null
  return steps.map(({ key, label, lines }, place) => {
    const hasStarted = place <= lastStarted || (isOver && place <= current)
    const startedAt = lines[0]?.at ?? (hasStarted ? finishedBefore : null)
    const status: StepStatus =
      isOver || place < current
        ? 'done'
        : place > current
          ? 'upcoming'
          : currentStatus(execution, outcome, lines.length > 0)
    const finishedAt = endOf(status, {
      lines,
      nextAt: steps.find((step, at) => at > place && step.lines.length > 0)?.lines[0]?.at,
      outcomeAt: outcome?.at ?? execution.finishedAt,
    })
    finishedBefore = finishedAt ?? finishedBefore
    const isGoing = status === 'running' || status === 'review'
    return {
      kind: 'step',
      key,
      label,
      status,
      waitingFor: status === 'waiting' ? waitOf(execution) : null,
      startedAt,
      finishedAt,
      durationMs: lengthOf(startedAt, finishedAt ?? (isGoing ? now : null)),
      latest: lines.at(-1)?.message ?? null,
      lines,
      usage: usage.get(key) ?? null,
    }
  })
}

interface Ends {
  lines: readonly PlivanEvent[]
  /** When the next step began to report. */
  nextAt: string | undefined
  outcomeAt: string | null
}

function endOf(status: StepStatus, { lines, nextAt, outcomeAt }: Ends) {
  if (status === 'done') return nextAt ?? outcomeAt ?? lines.at(-1)?.at ?? null
  return status === 'failed' || status === 'paused' ? (outcomeAt ?? nextAt ?? null) : null
}

function currentStatus(
  { status }: TicketExecution,
  outcome: PlivanEvent | null,
  hasLines: boolean,
): StepStatus {
  switch (status) {
    case 'failed':
      return 'failed'
    case 'cancelled':
      return 'paused'
    case 'waiting_review':
      return 'review'
    case 'pending_capacity':
      return 'waiting'
    case 'idle':
      return outcome ? 'running' : hasLines ? 'done' : 'upcoming'
    case 'queued':
    case 'running':
    case 'waiting_input':
    case 'done':
      return 'running'
  }
}

function waitOf(execution: TicketExecution) {
  if (waitsForPlanner(execution)) return 'planner'
  if (waitsBehindOwnRuns(execution)) return 'own'
  if (waitsForMeta(execution)) return 'meta'
  return atMetaLimit(execution) ? 'metaLimit' : 'slot'
}

function lengthOf(startedAt: string | null, end: string | number | null) {
  const length =
    (typeof end === 'string' ? Date.parse(end) : (end ?? NaN)) - Date.parse(startedAt ?? '')
  return Number.isNaN(length) ? null : Math.max(length, 0)
}

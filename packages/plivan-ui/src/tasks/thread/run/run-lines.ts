import type { PlivanEvent } from '@plivan/contract/events.ts'
import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import type { IconName } from '../../../kit/look/icon.tsx'
import type { StepRow, StepStatus } from '../../history/step-rows.ts'
import { buildTimeline } from '../../history/timeline.ts'
import type { StepLineData } from '../../parts/turn-lines.ts'
import { RUN_COPY } from './run-copy.ts'

const ICONS: Partial<Record<StepStatus, IconName>> = { failed: 'x', paused: 'pause' }

/** The finished steps of a run, and the current one. */
export function runLines(
  execution: TicketExecution,
  events: readonly PlivanEvent[],
): StepLineData[] {
  const asks = execution.status === 'waiting_input'
  return buildTimeline(events, execution, 0)
    .filter((row) => row.kind === 'step')
    .flatMap((row) => (row.status === 'upcoming' ? [] : [lineOf(row, execution, asks)]))
}

function lineOf(
  { key, label, status, lines }: StepRow,
  { progress }: TicketExecution,
  asks: boolean,
): StepLineData {
  const waits = status === 'review' || (status === 'running' && asks)
  const isCurrent = status === 'running' && !asks
  return {
    key,
    icon: ICONS[status] ?? 'check',
    state: waits ? 'waiting' : isCurrent ? 'current' : 'done',
    // The progress text of a step may already start with its name: "Make the videos: 2 of 3".
    words: isCurrent && progress?.startsWith(label) ? progress : label,
    hint: hintOf(),
    detail: isCurrent || waits ? [] : [...new Set(lines.map(({ message }) => message))],
  }

  function hintOf() {
    if (waits) return asks ? RUN_COPY.asks : RUN_COPY.review
    return isCurrent && progress && !progress.startsWith(label) ? progress : null
  }
}

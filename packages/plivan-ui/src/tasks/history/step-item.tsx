import { TimelineStep } from '../../kit/layout/timeline.tsx'
import { formatUsd } from '../../lib/figures.ts'
import { formatDateTime, formatDuration } from '../../lib/format-time.ts'
import { EventLines } from './event-lines.tsx'
import { HISTORY_COPY as COPY } from './history-copy.ts'
import type { StepRow } from './step-rows.ts'

/** One step of a run: how long it took, what it cost and what it reported. */
export function StepItem({ row }: { row: StepRow }) {
  const { label, status, startedAt, latest, lines, usage } = row
  const isGoing = status === 'running' || status === 'review'
  const timing = timingOf(row)
  return (
    <TimelineStep
      state={status}
      title={label}
      time={startedAt && formatDateTime(startedAt)}
      detail={
        <EventLines lines={lines}>
          {timing && <span className={isGoing ? 'font-medium text-blue-text' : ''}>{timing}</span>}
          {usage && (
            <span title={COPY.stepCost(usage.calls, usage.failed, usage.models)}>
              {timing && ' · '}
              {COPY.claudeCost(formatUsd(usage.costUsd))}
            </span>
          )}
        </EventLines>
      }
    >
      {isGoing && latest && (
        <p
          key={latest}
          className="mt-2 animate-fade-in rounded-sm bg-glass-1 px-2.5 py-1.5 text-13 text-ink-1"
        >
          {latest}
        </p>
      )}
    </TimelineStep>
  )
}

function timingOf({ status, durationMs, waitingFor }: StepRow) {
  if (status === 'upcoming') return COPY.upcoming
  if (status === 'waiting') return waitingFor && COPY.waiting[waitingFor]
  if (durationMs === null) return null
  if (status === 'done') return COPY.finishedIn(formatDuration(durationMs))
  const isGoing = status === 'running' || status === 'review'
  return isGoing ? COPY.runningFor(formatDuration(durationMs)) : null
}

import type { PlivanEvent } from '@plivan/contract/events.ts'
import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import { DisclosureLine } from '../../kit/layout/disclosure.tsx'
import { Milestone, Timeline } from '../../kit/layout/timeline.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { useServerNow } from '../../kit/watch/now.ts'
import { formatUsd } from '../../lib/figures.ts'
import { formatDateTime } from '../../lib/format-time.ts'
import { HISTORY_CLOCK_MS, HISTORY_EVENTS_MAX } from '../model/constants.ts'
import { EventLines } from './event-lines.tsx'
import { HISTORY_COPY as COPY } from './history-copy.ts'
import { type HistoryJob, JobsCost } from './jobs-cost.tsx'
import type { MilestoneRow } from './milestones.ts'
import { StepItem } from './step-item.tsx'
import { buildTimeline } from './timeline.ts'
import { executionUsageTotal } from './usage.ts'

const MILESTONE_TONES = { ok: 'blue', warn: 'amber', fail: 'red', info: 'neutral' } as const

interface ActivityFeedProps {
  events: readonly PlivanEvent[]
  execution: TicketExecution
  loading: boolean
  error: string | null
  heading?: string
  /** Whether to show the milestones as well. */
  milestones?: boolean
  /** The jobs of a chat whose work is divided. */
  jobs?: readonly HistoryJob[]
}

/** Shows the steps of a chat's latest run, their cost and, with `milestones`, what else happened. */
export function ActivityFeed({
  events,
  execution,
  loading,
  error,
  heading = COPY.history,
  milestones = false,
  jobs = [],
}: ActivityFeedProps) {
  // Updates the duration of running steps.
  const now = useServerNow(HISTORY_CLOCK_MS)
  const rows = buildTimeline(events.slice(-HISTORY_EVENTS_MAX), execution, now)
  const steps = rows.filter((row) => row.kind === 'step')
  const moments = milestones ? rows.filter((row) => row.kind === 'milestone') : []
  const isEmpty = steps.length + moments.length === 0
  return (
    <div className="flex flex-col">
      <h3 className="text-14 font-semibold">
        {steps.length > 0 || isEmpty ? heading : COPY.milestones}
      </h3>
      {error && <InlineError className="mt-2">{error}</InlineError>}
      {isEmpty &&
        (loading ? (
          <p role="status" className="mt-3 flex items-center gap-2 text-13 text-ink-3">
            <Spinner size="sm" />
            {COPY.loading}
          </p>
        ) : (
          !error && <p className="mt-2 text-13 text-ink-3">{COPY.empty}</p>
        ))}
      {steps.length > 0 && (
        <>
          <UsageTotal execution={execution} />
          <Timeline aria-label={heading} className="mt-4">
            {steps.map((row) => (
              <StepItem key={row.key} row={row} />
            ))}
          </Timeline>
        </>
      )}
      <JobsCost jobs={jobs} />
      {steps.length > 0 && moments.length > 0 && (
        <h3 className="mt-5 pt-5 text-14 font-semibold shadow-hairline-t">{COPY.milestones}</h3>
      )}
      {moments.length > 0 && (
        <ol aria-label={COPY.milestones} className="mt-3 flex flex-col">
          {moments.map((row) => (
            <MilestoneItem key={row.key} row={row} />
          ))}
        </ol>
      )}
    </div>
  )
}

/** What the run's model calls cost. */
function UsageTotal({ execution }: Pick<ActivityFeedProps, 'execution'>) {
  const usage = executionUsageTotal(execution)
  if (!usage) return null
  const { costUsd, calls, failed } = usage
  const parts = [
    COPY.claudeTotal(formatUsd(costUsd), calls),
    failed > 0 && COPY.claudeFailed(failed),
    COPY.claudeNote,
  ]
  return <p className="text-12 text-ink-3">{parts.filter(Boolean).join(' · ')}</p>
}

/** A milestone of a chat, or an earlier attempt of its run. */
const MilestoneItem = ({ row: { tone, label, at, details, lines } }: { row: MilestoneRow }) => (
  <Milestone tone={MILESTONE_TONES[tone]} title={label} time={formatDateTime(at)}>
    {details && (
      <DisclosureLine title={COPY.details}>
        <p className="py-1 wrap-anywhere">{details}</p>
      </DisclosureLine>
    )}
    <EventLines lines={lines} />
  </Milestone>
)

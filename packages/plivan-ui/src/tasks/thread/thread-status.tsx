import { EXECUTION_IN_FLIGHT, type TicketExecution } from '@plivan/contract/records/execution.ts'
import {
  planningAtMetaLimit,
  planningWaitsForMeta,
  type TicketRequest,
} from '@plivan/contract/records/request.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { ReactNode } from 'react'
import { summaryOfSnapshot } from '../../core/store/summary-of-snapshot.ts'
import { latestRequest } from '../../core/store/ticket-needs.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { Markdown } from '../../kit/text/markdown.tsx'
import { useServerNow } from '../../kit/watch/now.ts'
import type { TaskStatus } from '../../work/reading/chat-status.ts'
import { foldRemakes } from '../../work/reading/fold-remakes.ts'
import type { JobRow } from '../../work/reading/job-rows.ts'
import { metaWaitLabel, runningLine } from '../../work/reading/running-line.ts'
import { readTicket } from '../../work/reading/ticket-reading.ts'
import { failureCreditsLine, failureNext } from '../../work/runs/failure-credits.ts'
import { failureText } from '../../work/runs/failure-text.ts'
import { AnalysisState } from '../compose/analysis/analysis-state.tsx'
import { hasReviewablePending, heldJobIds, type RoundJob } from '../model/jobs/round-jobs.ts'
import { runExplanation } from '../model/messages/run-explanation.ts'
import { isUpdatingPlan } from '../model/status/lock-reason.ts'
import { timeOf } from '../model/time-of.ts'
import { AiMessage } from '../parts/agent-row.tsx'
import { ThreadAlert } from '../parts/thread-card.tsx'
import { JobLines, stalledJobs } from './job-lines.tsx'
import { NOW_COPY as COPY } from './now-copy.ts'

interface ThreadStatusProps {
  snapshot: TicketSnapshot
  status: TaskStatus
  roundJobs: readonly RoundJob[]
  rows: readonly JobRow[]
  /** Whether the steps of the run are already shown above. */
  runIsTold: boolean
  aborting: boolean
  onStop: () => void
}

/** What the chat is doing now, or why it stopped. Shown below all messages. */
export function ThreadStatus(props: ThreadStatusProps) {
  const { snapshot, status, roundJobs, rows, runIsTold, aborting, onStop } = props
  const now = useServerNow()
  const { ticket, requests } = snapshot
  const { state, text } = status
  const request = latestRequest(requests)
  if (request && hasNoPlan(request, ticket.execution)) {
    return (
      <AiMessage>
        <AnalysisState request={request} disabled={ticket.archivedAt !== null} />
      </AiMessage>
    )
  }
  // In an archived chat too, a plan or a question may be newer than the failed run.
  if (readTicket(summaryOfSnapshot(snapshot)).stage === 'failed') {
    return <RunFailure snapshot={snapshot} />
  }
  if (state === 'planning') {
    return (
      <StatusLine icon={<Spinner />}>
        {isUpdatingPlan(snapshot) ? COPY.updating : COPY.planning}
        <Button size="sm" variant="ghost" disabled={aborting} onClick={onStop} className="-my-1.5">
          {COPY.stop}
        </Button>
      </StatusLine>
    )
  }
  if (state === 'queued' && request?.analysisWait && planningWaitsForMeta(request)) {
    return <StatusLine icon={CLOCK}>{metaWaitLabel(request.analysisWait, now)}</StatusLine>
  }
  const { status: run, videos } = ticket.execution
  const untold = run === 'done' ? [] : stalledJobs(foldRemakes(rows, videos))
  if (untold.length > 0) return <JobLines rows={untold} isPaused={run === 'cancelled'} />
  const heldBack = mixedRoundLine(roundJobs)
  if (heldBack) return heldBack
  const isWaiting = state === 'queued' || state === 'metaLimit'
  // The row of a rendering result already shows this status.
  const isToldAbove = runIsTold || ticket.variants.some((variant) => variant.status === 'rendering')
  if (!isWaiting && (state !== 'running' || isToldAbove)) return null
  return (
    <StatusLine icon={isWaiting ? CLOCK : <Spinner />}>
      {(state !== 'metaLimit' && runningLine(ticket, now)) || text}
    </StatusLine>
  )
}

/** Whether planning failed or was stopped, and nothing has run since. */
const hasNoPlan = (request: TicketRequest, { status, startedAt, finishedAt }: TicketExecution) =>
  planningAtMetaLimit(request) ||
  (['failed', 'uncertain', 'cancelled'].includes(request.analysisState) &&
    !EXECUTION_IN_FLIGHT.includes(status) &&
    // A new request during a review ends the run, so both times may be equal.
    timeOf(request.createdAt) >= timeOf(finishedAt ?? startedAt))

const CLOCK = <Icon name="clock" size={16} className="text-ink-3" />

const StatusLine = ({ icon, children }: { icon: ReactNode; children: ReactNode }) => (
  <AiMessage mark={icon}>
    <output className="flex flex-wrap items-center gap-2 text-ink-2">{children}</output>
  </AiMessage>
)

/**
 * Explains why the pictures of a round that also makes videos are not shown yet. Null if nothing is
 * held back.
 */
function mixedRoundLine(jobs: readonly RoundJob[]) {
  if (heldJobIds(jobs).size === 0) return null
  return hasReviewablePending(jobs) ? (
    <StatusLine icon={CLOCK}>{COPY.picturesAfterReview}</StatusLine>
  ) : (
    <StatusLine icon={<Spinner />}>{COPY.picturesAfterVideos}</StatusLine>
  )
}

/** Why the run failed, what happened to its credits, and what to do next. */
function RunFailure({ snapshot: { ticket, results } }: { snapshot: TicketSnapshot }) {
  const { execution } = ticket
  const explanation = runExplanation(execution, results)?.text
  // Nothing can be made again in an archived chat.
  const advice = ticket.archivedAt === null && failureNext(execution)
  const next = [failureCreditsLine(execution), advice].filter(Boolean).join(' ')
  return (
    <AiMessage wide>
      <ThreadAlert className="flex flex-col gap-1">
        <p className="font-semibold">{failureText(execution)}</p>
        {explanation && <Markdown text={explanation} className="text-ink-1" />}
        {next && <p className="text-13 text-ink-2">{next}</p>}
      </ThreadAlert>
    </AiMessage>
  )
}

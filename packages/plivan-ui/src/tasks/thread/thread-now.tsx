import { planningAtMetaLimit, type TicketRequest } from '@plivan/contract/records/request.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { ReactNode } from 'react'
import { latestRequest } from '../../core/store/ticket-needs.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { useNow } from '../../kit/watch/now.ts'
import type { TaskStatus } from '../../work/reading/chat-status.ts'
import type { JobRow } from '../../work/reading/job-rows.ts'
import { runningLine } from '../../work/reading/running-line.ts'
import { AnalysisState } from '../compose/analysis/analysis-state.tsx'
import type { RoundJob } from '../model/jobs/round-jobs.ts'
import { isUpdatingPlan } from '../model/status/lock-reason.ts'
import { AiMessage } from '../parts/agent-row.tsx'
import { JobLines, untoldJobs } from './job-lines.tsx'
import { mixedRoundLine } from './mixed-round-line.ts'
import { NOW_COPY as COPY } from './now-copy.ts'
import { RunFailure } from './run-failure.tsx'

interface ThreadNowProps {
  snapshot: TicketSnapshot
  status: TaskStatus
  roundJobs: readonly RoundJob[]
  rows: readonly JobRow[]
  /** The steps of the run stand right above. */
  runIsTold: boolean
  aborting: boolean
  onStop: () => void
}

/** What goes on in a chat now, or why it stopped, below all that was said. */
export function ThreadNow(props: ThreadNowProps) {
  const { snapshot, status, roundJobs, rows, runIsTold, aborting, onStop } = props
  const now = useNow()
  const { ticket, requests } = snapshot
  const { state, text } = status
  const request = latestRequest(requests)
  if (ticket.execution.status === 'failed' && state === 'failed') {
    return <RunFailure snapshot={snapshot} />
  }
  if (request && hasNoPlan(request)) {
    return (
      <AiMessage>
        <AnalysisState request={request} />
      </AiMessage>
    )
  }
  if (state === 'planning') {
    return (
      <NowLine icon={<Spinner />}>
        {isUpdatingPlan(snapshot) ? COPY.updating : COPY.planning}
        <Button size="sm" variant="ghost" disabled={aborting} onClick={onStop} className="-my-1.5">
          {COPY.stop}
        </Button>
      </NowLine>
    )
  }
  const untold = ticket.execution.status === 'done' ? [] : untoldJobs(rows)
  if (untold.length > 0) return <JobLines rows={untold} />
  const heldBack = mixedRoundLine(roundJobs)
  if (heldBack) return <NowLine icon={<Spinner />}>{heldBack}</NowLine>
  const isWaiting = state === 'queued' || state === 'metaLimit'
  // The row of a result that is being made tells the same.
  const isToldAbove = runIsTold || ticket.variants.some((variant) => variant.status === 'rendering')
  if (!isWaiting && (state !== 'running' || isToldAbove)) return null
  return (
    <NowLine
      icon={isWaiting ? <Icon name="clock" size={16} className="text-ink-3" /> : <Spinner />}
    >
      {(state !== 'metaLimit' && runningLine(ticket, now)) || text}
    </NowLine>
  )
}

/** The planner has given up on the request, or was stopped. */
const hasNoPlan = (request: TicketRequest) =>
  ['failed', 'uncertain', 'cancelled'].includes(request.analysisState) ||
  planningAtMetaLimit(request)

const NowLine = ({ icon, children }: { icon: ReactNode; children: ReactNode }) => (
  <AiMessage mark={icon}>
    <output className="flex flex-wrap items-center gap-2 text-ink-2">{children}</output>
  </AiMessage>
)

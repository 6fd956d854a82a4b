import { atMetaLimit } from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import type { JobRow, JobState } from '../../work/reading/job-rows.ts'
import { sendPaid } from '../../work/start/send-paid.ts'
import { jobLine, jobTag } from '../model/jobs/job-tag.ts'
import { AiMessage } from '../parts/agent-row.tsx'
import { NOW_COPY as COPY } from './now-copy.ts'

/** Job states that nothing else in the chat shows. */
const UNTOLD: readonly JobState[] = ['pending', 'attention', 'failed', 'paused']

export const stalledJobs = (rows: readonly JobRow[]) =>
  rows.filter(({ state }) => UNTOLD.includes(state))

interface JobLinesProps {
  rows: readonly JobRow[]
  /** Whether the chat itself is paused. Continuing it continues all its jobs. */
  isPaused: boolean
}

/** The jobs of a chat that are waiting or have stopped while others continue. */
export const JobLines = ({ rows, isPaused }: JobLinesProps) => (
  <AiMessage>
    <ul aria-label={COPY.jobs} className="flex flex-col gap-2">
      {rows.map((row) => (
        <li key={row.job.remoteId} className="flex flex-wrap items-center gap-2 text-13 text-ink-3">
          <Badge tone={jobTag(row).tone}>{jobTag(row).label}</Badge>
          <span className="font-medium text-ink-1">{row.job.label}</span>
          {jobLine(row)}
          {row.ticket && canRunAlone(row, isPaused) && <RunJob ticket={row.ticket} />}
        </li>
      ))}
    </ul>
  </AiMessage>
)

const canRunAlone = ({ job, ticket, state }: JobRow, isChatPaused: boolean) =>
  ticket?.archivedAt === null &&
  // The videos of a superseded job are made by another one.
  (atMetaLimit(ticket.execution) || (state === 'paused' && !isChatPaused && !job.superseded))

const presses = createOneAtATime()

/**
 * Continues a paused job, or tries one again that has reached Meta's limit. Meta does not say when
 * its limit ends, so the operator decides when to try.
 */
function RunJob({ ticket: { id, execution } }: { ticket: Pick<Ticket, 'id' | 'execution'> }) {
  const isBusy = presses.useIsRunning(id)
  const isLimited = atMetaLimit(execution)
  async function run() {
    if (lockHolds('make', 'job_retry')) return
    try {
      await sendPaid(
        id,
        () => api.tickets.execute(id),
        ({ ticket }) => !atMetaLimit(ticket.execution) && ticket.execution.status !== 'cancelled',
      )
    } catch (error) {
      showFailure(error, 'ticket_job_try_again')
    }
  }
  return (
    <Button
      size="sm"
      // Credits that a paused job has given back are charged again.
      cost={(!isLimited && execution.creditsReturned) || undefined}
      aria-disabled={isBusy}
      onClick={() => void presses.run(id, run)}
    >
      <Icon name={isLimited ? 'refresh' : 'play'} />
      {isLimited ? COPY.tryAgain : COPY.goOn}
    </Button>
  )
}

import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { StatusDot } from '../../kit/progress/status-dot.tsx'
import { formatUsd } from '../../lib/figures.ts'
import type { JobRow } from '../../work/reading/job-rows.ts'
import { jobTag } from '../model/jobs/job-tag.ts'
import { HISTORY_COPY as COPY } from './history-copy.ts'
import { executionUsageTotal, jobsUsage } from './usage.ts'

export interface HistoryJob {
  row: JobRow
  /** The full ticket of the job, which includes what its run spent. */
  ticket: Ticket
}

/** What each job of a chat spent on model calls. */
export function JobsCost({ jobs }: { jobs: readonly HistoryJob[] }) {
  const total = jobsUsage(jobs.map(({ ticket }) => ticket))
  if (!total) return null
  return (
    <section aria-label={COPY.jobs} className="mt-5 pt-5 shadow-hairline-t">
      <h3 className="text-14 font-semibold">{COPY.jobs}</h3>
      <p className="text-12 text-ink-3">
        {COPY.jobsTotal(formatUsd(total.costUsd), total.calls, total.jobs)} · {COPY.claudeNote}
      </p>
      <ul className="mt-3 flex flex-col gap-[9px]">
        {jobs.map((job) => (
          <JobCost key={job.ticket.id} job={job} />
        ))}
      </ul>
    </section>
  )
}

function JobCost({ job: { row, ticket } }: { job: HistoryJob }) {
  const { tone, label } = jobTag(row)
  const usage = executionUsageTotal(ticket.execution)
  return (
    <li className="flex items-baseline gap-3 text-13">
      <span title={label} className="flex w-[18px] justify-center self-center">
        <StatusDot tone={tone} label={label} />
      </span>
      <span className="min-w-0 flex-1 wrap-anywhere">{row.job.label}</span>
      {usage && (
        <span title={COPY.jobCalls(usage.calls)} className="text-12 text-ink-3 tabular-nums">
          {formatUsd(usage.costUsd)}
        </span>
      )}
    </li>
  )
}

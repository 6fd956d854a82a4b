import { TICKET_COPY } from '../../../kit/copy/ticket-copy.ts'
import { StatusDot } from '../../../kit/progress/status-dot.tsx'
import { ClampedText } from '../../../kit/text/clamped-text.tsx'
import { RESULTS_COPY } from '../results-copy.ts'
import { jobNumbers, type OutcomeGroup } from './job-outcomes.ts'

const COPY = RESULTS_COPY.job

interface JobOutcomesProps {
  groups: readonly OutcomeGroup[]
  /** The chat does not name its jobs. */
  unnamed?: boolean
}

/** What the jobs of a chat came to, in a sentence for each outcome. */
export const JobOutcomes = ({ groups, unnamed = false }: JobOutcomesProps) =>
  groups.length > 0 && (
    <ul aria-label={COPY.outcomes} className="flex flex-col gap-2 text-13">
      {groups.map(({ outcome, media, adRun, reason, jobs }) => (
        <li key={jobs[0]} className="flex items-baseline gap-2.5">
          <StatusDot tone={outcome === 'made' ? 'green' : 'neutral'} />
          <ClampedText
            text={TICKET_COPY.jobs.outcomes.point(outcome, media, jobs.length, reason, adRun)}
          />
          {!unnamed && (
            <span className="ml-auto shrink-0 text-12 text-ink-3 tabular-nums">
              {COPY.jobs(jobNumbers(jobs), jobs.length)}
            </span>
          )}
        </li>
      ))}
    </ul>
  )

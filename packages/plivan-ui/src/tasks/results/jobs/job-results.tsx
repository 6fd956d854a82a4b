import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { useState } from 'react'
import { TICKET_COPY } from '../../../kit/copy/ticket-copy.ts'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { StatusDot } from '../../../kit/progress/status-dot.tsx'
import { ClampedText } from '../../../kit/text/clamped-text.tsx'
import { FailureText } from '../../../kit/text/failure-text.tsx'
import { presentCards } from '../../../work/results/result-cards.ts'
import { failureText } from '../../../work/runs/failure-text.ts'
import { videoTally } from '../../../work/runs/video-tally.ts'
import { ThreadCard } from '../../parts/thread-card.tsx'
import { NotMadeVideos } from '../again/not-made-videos.tsx'
import { Cards } from '../cards/cards.tsx'
import { SmallTiles } from '../cards/small-tiles.ts'
import { finalCounts } from '../final-counts.ts'
import { FinalRow } from '../final-row.tsx'
import { VideosOverview } from '../overview/videos-overview.tsx'
import { ResultSummary } from '../result-body.tsx'
import { RESULTS_COPY as COPY } from '../results-copy.ts'
import { type JobResultEntry, partsWithoutJob } from './job-entry.ts'
import { madeItems } from './job-media.ts'
import { groupJobOutcomes, jobNumbers, type OutcomeGroup } from './job-outcomes.ts'

interface JobResultsProps {
  parent: Ticket
  entries: readonly JobResultEntry[]
  version: number
  disabled: boolean
  onOpen: (media: LightboxMedia) => void
}

/** The outcome of a round of jobs: the counts, what is missing and why, and the results in words. */
export function JobResults({ parent, entries, version, disabled, onOpen }: JobResultsProps) {
  const [isOpen, setOpen] = useState(false)
  const { execution } = parent
  const tally = videoTally(execution)
  const isWorking = EXECUTION_IN_FLIGHT.includes(execution.status)
  // Jobs that made pictures or videos are shown above, for review.
  const others = entries.filter(({ ticket }) => madeItems(ticket).length === 0)
  return (
    <SmallTiles value={isWorking}>
      <ThreadCard className="gap-4">
        {tally && (
          <VideosOverview
            tally={tally}
            groups={entries.length}
            run={execution}
            folded={others.length < entries.length}
            onOpen={onOpen}
          />
        )}
        {!tally && <JobOutcomes groups={groupJobOutcomes(entries)} />}
        <Cards
          cards={presentCards(partsWithoutJob(execution.result, entries))}
          version={version}
          onOpen={onOpen}
        />
        <NotMadeVideos parent={parent} disabled={disabled} />
        <FinalRow
          ticket={parent}
          counts={finalCounts(entries, execution.videos)}
          counted={tally !== null}
          disabled={disabled}
          open={isOpen}
          onOpenChange={setOpen}
          hasMore={others.length > 0}
        />
        {isOpen && tally && <JobOutcomes groups={groupJobOutcomes(entries)} />}
        {isOpen &&
          others.map((entry) => (
            <JobBlock key={entry.index} entry={entry} version={version} onOpen={onOpen} />
          ))}
      </ThreadCard>
    </SmallTiles>
  )
}

interface JobOutcomesProps {
  groups: readonly OutcomeGroup[]
}

/** The outcomes of a chat's jobs, with a sentence for each. */
const JobOutcomes = ({ groups }: JobOutcomesProps) =>
  groups.length > 0 && (
    <ul aria-label={COPY.job.outcomes} className="flex flex-col gap-2 text-13">
      {groups.map(({ outcome, media, adRun, reason, jobs }) => (
        <li key={jobs[0]} className="flex items-baseline gap-2.5">
          <StatusDot tone={outcome === 'made' ? 'green' : 'neutral'} />
          <ClampedText
            text={TICKET_COPY.jobs.outcomes.point(outcome, media, jobs.length, reason, adRun)}
          />
          <span className="ml-auto shrink-0 text-12 text-ink-3 tabular-nums">
            {COPY.job.jobs(jobNumbers(jobs), jobs.length)}
          </span>
        </li>
      ))}
    </ul>
  )

interface JobBlockProps {
  entry: JobResultEntry
  version: number
  onOpen: (media: LightboxMedia) => void
}

/** The result of one job, or the reason why it failed. */
function JobBlock({ entry, version, onOpen }: JobBlockProps) {
  const { label, ticket, own, cards, loading } = entry
  const execution = ticket?.execution
  const failure = !own && execution?.status === 'failed' ? failureText(execution) : null
  const isEmpty = !own && cards.length === 0 && failure === null
  return (
    <section aria-label={label} className="flex min-w-0 flex-col gap-2 pt-3 shadow-hairline-t">
      <h4 className="text-13 font-semibold">{label}</h4>
      {isEmpty ? (
        <p className="text-13 text-ink-3">{loading ? COPY.job.loading : COPY.noResults}</p>
      ) : (
        <>
          <ResultSummary result={own} />
          {failure !== null && <FailureText text={failure} lines={3} />}
          <Cards cards={cards} version={version} onOpen={onOpen} />
        </>
      )}
    </section>
  )
}

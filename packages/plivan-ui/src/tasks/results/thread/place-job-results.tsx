import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { useMemo } from 'react'
import { useLightbox } from '../../../kit/media/lightbox.ts'
import { MediaLightbox } from '../../../kit/media/media-lightbox.tsx'
import { useOpenChatMedia } from '../../../library/entry/open-chat-media.ts'
import { reviewCards } from '../../../work/results/review-step.ts'
import { heldJobIds, isMixedRound, roundJobsOf } from '../../model/jobs/round-jobs.ts'
import { timeOf } from '../../model/time-of.ts'
import { AiMessage } from '../../parts/agent-row.tsx'
import type { PlacePieces, ThreadSource } from '../../parts/thread-parts.ts'
import { canChangeResults } from '../../review/edits/edit-target.ts'
import { hasResults, type ReviewSource } from '../../review/panel/panel-model.ts'
import { VariantsPanel } from '../../review/panel/variants-panel.tsx'
import { jobEntries } from '../jobs/job-entry.ts'
import { madeItems } from '../jobs/job-media.ts'
import { JobResults } from '../jobs/job-results.tsx'
import { RESULTS_COPY } from '../results-copy.ts'
import { currentRound, shownResults } from '../shown-results.ts'

/** The results of a chat's jobs in one message, and the outcome of the round below it. */
export const placeJobResults: PlacePieces = (source) => {
  const { snapshot, rows } = source
  const { ticket, results } = snapshot
  const [first] = rows
  if (!first) return []
  const sources = jobSources(source)
  const begunAt = jobsGateTime(sources)
  const panel = {
    key: `job-results-${first.job.remoteId}`,
    at: begunAt,
    element: <JobsGate snapshot={snapshot} sources={sources} />,
  }
  const summary = {
    key: `job-summary-${first.job.remoteId}`,
    // While something is being made again, the round keeps the time at which it first ended.
    at: Math.max(begunAt, timeOf(ticket.execution.finishedAt ?? results.at(-1)?.finishedAt)),
    element: <JobsSummary source={source} />,
  }
  return [...(hasResults(sources) ? [panel] : []), ...(tellsOutcome(source) ? [summary] : [])]
}

/** The jobs that have something to review. */
function jobSources({ snapshot, rows, jobs }: ThreadSource): ReviewSource[] {
  const round = roundJobsOf(snapshot.plans, rows, jobs)
  const held = heldJobIds(round)
  const isMixed = isMixedRound(round)
  return rows.flatMap(({ job, ticket: card }) => {
    const own = card && jobs[card.id]?.ticket
    if (!own || own.variants.length === 0 || held.has(own.id)) return []
    // In a mixed round, each result already shows what it is, so it needs no job label.
    return [{ ticket: own, label: isMixed ? null : job.label }]
  })
}

/** When the last of the jobs started its current results, in epoch milliseconds. */
const jobsGateTime = (sources: readonly ReviewSource[]) =>
  Math.max(
    0,
    ...sources.map(({ ticket }) =>
      Math.min(...reviewCards(ticket).cards.map(({ createdAt }) => timeOf(createdAt))),
    ),
  )

interface JobsGateProps {
  snapshot: TicketSnapshot
  sources: readonly ReviewSource[]
}

/** The pictures and videos of all jobs, side by side. */
const JobsGate = ({ snapshot, sources }: JobsGateProps) => (
  <AiMessage wide>
    <VariantsPanel
      chatId={snapshot.ticket.id}
      sources={sources}
      disabled={snapshot.ticket.archivedAt !== null}
      canChange={canChangeResults(snapshot)}
    />
  </AiMessage>
)

/**
 * Whether to show the outcome of a round of jobs: once it has ended, and also while parts of it are
 * being made again. If a job has results other than pictures and videos, the outcome is shown
 * earlier, because nothing else shows them.
 */
function tellsOutcome({ snapshot, rows, jobs }: ThreadSource) {
  const { status } = snapshot.ticket.execution
  if (!EXECUTION_IN_FLIGHT.includes(status)) return status !== 'idle'
  return (
    hasEndedBefore(snapshot) ||
    jobEntries(rows, jobs, null).some(
      ({ ticket, cards }) => cards.length > 0 && madeItems(ticket).length === 0,
    )
  )
}

const hasEndedBefore = (chat: TicketSnapshot) =>
  chat.results.some(({ revision }) => revision === currentRound(chat))

/** The outcome of a round of jobs, as a separate message. */
function JobsSummary({ source: { snapshot, rows, jobs } }: { source: ThreadSource }) {
  const { ticket } = snapshot
  const { result } = ticket.execution
  const lightbox = useLightbox()
  const openMedia = useOpenChatMedia(lightbox.open)
  const entries = useMemo(() => jobEntries(rows, jobs, result), [rows, jobs, result])
  const { showsCurrent, version } = shownResults(snapshot)
  return (
    <AiMessage wide>
      {showsCurrent && <p className="text-13 text-ink-3">{RESULTS_COPY.version(version)}</p>}
      <JobResults
        parent={ticket}
        entries={entries}
        version={version}
        disabled={ticket.archivedAt !== null}
        onOpen={openMedia}
      />
      <MediaLightbox media={lightbox.media} onClose={lightbox.close} />
    </AiMessage>
  )
}

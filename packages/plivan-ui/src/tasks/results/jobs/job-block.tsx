import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { FailureText } from '../../../kit/text/failure-text.tsx'
import { failureText } from '../../../work/runs/failure-text.ts'
import { Cards } from '../cards/cards.tsx'
import { ResultSummary } from '../result-body.tsx'
import { RESULTS_COPY as COPY } from '../results-copy.ts'
import type { JobResultEntry } from './job-entry.ts'

interface JobBlockProps {
  entry: JobResultEntry
  version: number
  onOpen: (media: LightboxMedia) => void
}

/** What one job of a chat came back with, or why it failed. */
export function JobBlock({ entry, version, onOpen }: JobBlockProps) {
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

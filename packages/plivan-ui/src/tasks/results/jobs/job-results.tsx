import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { useState } from 'react'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { presentCards } from '../../../work/results/result-cards.ts'
import { videoTally } from '../../../work/runs/video-tally.ts'
import { ThreadCard } from '../../parts/thread-card.tsx'
import { NotMadeVideos } from '../again/not-made-videos.tsx'
import { Cards } from '../cards/cards.tsx'
import { SmallTiles } from '../cards/small-tiles.ts'
import { finalCounts } from '../final-counts.ts'
import { FinalRow } from '../final-row.tsx'
import { VideosOverview } from '../overview/videos-overview.tsx'
import { JobBlock } from './job-block.tsx'
import { type JobResultEntry, partsOfNoJob } from './job-entry.ts'
import { madeItems } from './job-media.ts'
import { JobOutcomes } from './job-outcomes-list.tsx'
import { groupJobOutcomes } from './job-outcomes.ts'

interface JobResultsProps {
  parent: Ticket
  entries: readonly JobResultEntry[]
  version: number
  disabled: boolean
  onOpen: (media: LightboxMedia) => void
}

/** What a round of jobs came to: the counts, what is missing and why, and the results in words. */
export function JobResults({ parent, entries, version, disabled, onOpen }: JobResultsProps) {
  const [isOpen, setOpen] = useState(false)
  const { execution } = parent
  const tally = videoTally(execution)
  const isWorking = EXECUTION_IN_FLIGHT.includes(execution.status)
  // Pictures and videos stand above, to be reviewed.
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
          cards={presentCards(partsOfNoJob(execution.result, entries))}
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

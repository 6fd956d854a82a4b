import { useMemo } from 'react'
import { useLightbox } from '../../../kit/media/lightbox.ts'
import { MediaLightbox } from '../../../kit/media/media-lightbox.tsx'
import { useOpenChatMedia } from '../../../library/entry/open-chat-media.ts'
import { AiMessage } from '../../parts/agent-row.tsx'
import type { ThreadSource } from '../../parts/thread-slots.ts'
import { shownResults } from '../shown-results.ts'
import { jobEntries } from './job-entry.ts'
import { JobResults } from './job-results.tsx'

/** What a round of jobs came to, as a message of its own. */
export function JobsSummary({ source: { snapshot, rows, jobs } }: { source: ThreadSource }) {
  const { ticket } = snapshot
  const { result } = ticket.execution
  const lightbox = useLightbox()
  const openMedia = useOpenChatMedia(lightbox.open)
  const entries = useMemo(() => jobEntries(rows, jobs, result), [rows, jobs, result])
  return (
    <AiMessage wide>
      <JobResults
        parent={ticket}
        entries={entries}
        version={shownResults(snapshot).version}
        disabled={ticket.archivedAt !== null}
        onOpen={openMedia}
      />
      <MediaLightbox media={lightbox.media} onClose={lightbox.close} />
    </AiMessage>
  )
}

import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { hasJobs, type Ticket, type TicketResult } from '@plivan/contract/records/ticket.ts'
import { Disclosure } from '../../../kit/layout/disclosure.tsx'
import { useLightbox } from '../../../kit/media/lightbox.ts'
import { MediaLightbox } from '../../../kit/media/media-lightbox.tsx'
import { formatDateTime } from '../../../lib/format-time.ts'
import { useOpenChatMedia } from '../../../library/entry/open-chat-media.ts'
import { runEnd } from '../../model/results/run-end.ts'
import { timeOf } from '../../model/time-of.ts'
import { AiMessage } from '../../parts/agent-row.tsx'
import { ThreadCard } from '../../parts/thread-card.tsx'
import type { PlacePieces, ThreadPiece } from '../../parts/thread-parts.ts'
import { NotMadeVideos } from '../again/not-made-videos.tsx'
import { SaveToData } from '../insights/save-to-data.tsx'
import { ResultBody } from '../result-body.tsx'
import { RESULTS_COPY as COPY } from '../results-copy.ts'
import { shownResults } from '../shown-results.ts'

/** The results of a chat other than pictures and videos to review, such as an answer in figures. */
export const placeAnswers: PlacePieces = ({ snapshot }) => {
  const { ticket } = snapshot
  const { execution } = ticket
  const { previous, showsCurrent, version } = shownResults(snapshot)
  const pieces: ThreadPiece[] = previous.map((round) => ({
    key: `answer-${round.id}`,
    at: timeOf(round.finishedAt),
    element: <EarlierAnswer ticketId={ticket.id} round={round} />,
  }))
  // The results of jobs are summed up below their pictures and videos.
  if (showsCurrent && !hasJobs(ticket)) {
    pieces.push({
      key: `answer-${version}`,
      at: timeOf(execution.finishedAt),
      element: <Answer ticket={ticket} version={version} />,
    })
  }
  if (!hasJobs(ticket) && owesVideos(ticket)) {
    pieces.push({
      key: 'not-made',
      at: runEnd(snapshot),
      element: (
        <AiMessage wide>
          <ThreadCard>
            <NotMadeVideos parent={ticket} disabled={ticket.archivedAt !== null} />
          </ThreadCard>
        </AiMessage>
      ),
    })
  }
  return pieces
}

/** Whether a finished run has left out videos. A run that stopped as a whole reports that itself. */
const owesVideos = ({ execution: { status, videos = [] } }: Ticket) =>
  status === 'done' && videos.some(({ state }) => state === 'not_made')

interface AnswerProps {
  ticketId: string
  result: JsonObject | null
  version: number
}

const Answer = ({ ticket, version }: { ticket: Ticket; version: number }) => (
  <AiMessage wide>
    <p className="text-13 text-ink-3">{COPY.version(version)}</p>
    <Body ticketId={ticket.id} result={ticket.execution.result} version={version} />
    <SaveToData ticket={ticket} />
  </AiMessage>
)

/** The answer of an earlier round. It is collapsed, because a later round has replaced it. */
function EarlierAnswer({ ticketId, round }: { ticketId: string; round: TicketResult }) {
  const { result, revision, finishedAt } = round
  return (
    <AiMessage wide>
      <Disclosure icon="history" title={COPY.round(revision, formatDateTime(finishedAt))}>
        <div className="flex flex-col gap-3">
          <Body ticketId={ticketId} result={result} version={revision + 1} />
        </div>
      </Disclosure>
    </AiMessage>
  )
}

function Body(props: AnswerProps) {
  const lightbox = useLightbox()
  const openMedia = useOpenChatMedia(lightbox.open)
  return (
    <>
      <ResultBody {...props} onOpen={openMedia} />
      <MediaLightbox media={lightbox.media} onClose={lightbox.close} />
    </>
  )
}

import { earlierRounds, ticketsOfRound } from '../../../work/results/earlier-rounds.ts'
import { foldVariants } from '../../../work/results/fold-variants.ts'
import type { PlacePieces, ThreadPiece } from '../../parts/thread-parts.ts'
import { editRounds, itemsRound, roundShift } from '../edits/edit-rounds.ts'
import { canChangeResults } from '../edits/edit-target.ts'
import { hasResults } from '../panel/panel-model.ts'
import { resultMessages } from '../versions/result-messages.ts'
import { ReviewMessage } from './review-message.tsx'

/** The results of a chat without jobs, and those of its earlier rounds. */
export const placeResults: PlacePieces = ({ snapshot, jobs, isReading }) => {
  const { ticket, messages } = snapshot
  const jobItems = Object.values(jobs).flatMap((job) => job.ticket.variants)
  const rounds = editRounds(snapshot, jobItems)
  // Earlier rounds can only be identified once the jobs are loaded, because the results of the
  // current jobs do not count as one.
  const before = isReading ? [] : earlierRounds(snapshot, jobItems)
  const earlier = before.flatMap((round) =>
    ticketsOfRound(ticket, round).map((shown) => ({
      ticket: shown,
      revision: round.revision,
      isOver: true,
    })),
  )
  const live = { ticket, revision: itemsRound(messages, ticket.variants), isOver: false }
  return [...earlier, live].flatMap(({ ticket: made, revision, isOver }) => {
    // Servers may store each version as a separate result.
    const shown = { ...made, variants: foldVariants(made.variants) }
    return resultMessages(shown)
      .filter(({ shows }) => hasResults([{ ticket: shown, label: null, shows }]))
      .map((message): ThreadPiece => ({
        key: message.key,
        at: message.at,
        element: (
          <ReviewMessage
            chatId={ticket.id}
            ticket={shown}
            message={message}
            shift={roundShift(rounds, revision)}
            disabled={isOver || ticket.archivedAt !== null}
            canChange={!isOver && canChangeResults(snapshot)}
          />
        ),
      }))
  })
}

import type { Variant } from '@plivan/contract/records/variant.ts'
import { earlierRounds, ticketsOfRound } from '../../../work/results/earlier-rounds.ts'
import { timeOf } from '../../model/time-of.ts'
import { MeBubble, MeMessage } from '../../parts/bubbles.tsx'
import type { PlacePieces } from '../../parts/thread-parts.ts'
import { shiftOf } from '../edits/edit-rounds.ts'
import { quoteMarks } from '../edits/quoted-results.ts'
import { threadVerdicts, verdictWords } from '../versions/verdict-bubbles.ts'
import { NoteBubble } from './note-bubble.tsx'
import { threadNotes } from './thread-notes.ts'

/** The operator's verdicts on results, as separate messages. */
export const placeVerdicts: PlacePieces = ({ snapshot, record, jobs }) => {
  const marks = quoteMarks(snapshot.messages)
  const isTold = ({ id, version, feedback }: Variant) =>
    feedback.length > 0 || marks.some((mark) => mark.variantId === id && mark.version === version)
  const bubbles = [
    ...threadVerdicts(snapshot.ticket.variants, record.verdicts, isTold),
    // For jobs, only the verdicts that the server knows are shown.
    ...threadVerdicts(
      Object.values(jobs).flatMap(({ ticket }) => ticket.variants),
      [],
      isTold,
    ),
  ]
  return bubbles.map((bubble, place) => ({
    key: `verdict-${bubble.at}-${bubble.press}-${place}`,
    at: bubble.at,
    element: (
      <MeMessage>
        <MeBubble>{verdictWords(bubble)}</MeBubble>
      </MeMessage>
    ),
  }))
}

/** The notes with which the operator sent results back. */
export const placeReviewNotes: PlacePieces = ({ snapshot, jobs, isReading }) => {
  const jobTickets = Object.values(jobs).map(({ ticket }) => ticket)
  const jobResults = jobTickets.flatMap(({ variants }) => variants)
  const rounds = isReading ? [] : earlierRounds(snapshot, jobResults)
  const before = rounds.flatMap((round) => ticketsOfRound(snapshot.ticket, round))
  return threadNotes([...before, snapshot.ticket, ...jobTickets], snapshot.messages).map(
    ({ key, variant, round, count }) => ({
      key: `review-note-${key}`,
      at: timeOf(round.at),
      element: (
        <NoteBubble
          variant={variant}
          round={round}
          shift={shiftOf(snapshot, variant, jobResults)}
          count={count}
        />
      ),
    }),
  )
}

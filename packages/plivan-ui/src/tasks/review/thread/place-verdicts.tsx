import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { groupBy } from '../../../lib/group-by.ts'
import { MeBubble, MeMessage } from '../../parts/bubbles.tsx'
import type { PlacePieces, ThreadSource } from '../../parts/thread-parts.ts'
import { shiftOf } from '../edits/edit-rounds.ts'
import { isQuotedIn } from '../edits/quoted-results.ts'
import { threadVerdicts, verdictWords } from '../versions/verdict-bubbles.ts'
import { ReviewNote } from './review-note.tsx'

/** What the operator decided on results, as words of their own. */
export const placeVerdicts: PlacePieces = ({ snapshot, record, jobs }) => {
  const isQuoted = isQuotedIn(snapshot.messages)
  const isTold = (variant: Variant) => isQuoted(variant) || variant.feedback.length > 0
  const bubbles = [
    ...threadVerdicts(snapshot.ticket.variants, record.verdicts, isTold),
    // The board tells of jobs only what the server knows.
    ...threadVerdicts(
      Object.values(jobs).flatMap(({ ticket }) => ticket.variants),
      [],
      isTold,
    ),
  ]
  return bubbles
    .filter(({ press }) => press !== 'makeVersion')
    .map((bubble, place) => ({
      key: `verdict-${bubble.at}-${bubble.press}-${place}`,
      at: bubble.at,
      element: (
        <MeMessage>
          <MeBubble>{verdictWords(bubble)}</MeBubble>
        </MeMessage>
      ),
    }))
}

/** The notes with which the operator sent results back, unless a message of the chat tells them. */
export const placeReviewNotes: PlacePieces = (source) => {
  const jobResults = Object.values(source.jobs).flatMap(({ ticket }) => ticket.variants)
  const notes = sourceTickets(source).flatMap(({ variants }) =>
    variants.flatMap((variant) =>
      variant.feedback
        .filter((round) => round.message.trim() && !isSaid(source.snapshot, variant, round.message))
        .map((round) => ({ variant, round })),
    ),
  )
  // One note may have sent back several results.
  return [...groupBy(notes, ({ round }) => `${round.at} ${round.message}`)].flatMap(
    ([key, [first, ...others]]) =>
      first
        ? {
            key: `review-note-${key}`,
            at: Date.parse(first.round.at) || 0,
            element: (
              <ReviewNote
                {...first}
                shift={shiftOf(source.snapshot, first.variant, jobResults)}
                count={others.length + 1}
              />
            ),
          }
        : [],
  )
}

const sourceTickets = ({ snapshot, jobs }: ThreadSource) => [
  snapshot.ticket,
  ...Object.values(jobs).map(({ ticket }) => ticket),
]

const isSaid = ({ messages }: TicketSnapshot, { id }: Variant, note: string) =>
  messages.some(({ quote, text }) => quote?.variantId === id && text?.trim() === note.trim())

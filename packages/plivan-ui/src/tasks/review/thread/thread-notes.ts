import type { Message } from '@plivan/contract/records/message.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Variant, VariantFeedback } from '@plivan/contract/records/variant.ts'
import { MINUTE } from '../../../lib/times.ts'
import { foldVariants } from '../../../work/results/fold-variants.ts'
import { timeOf } from '../../model/time-of.ts'

/** A note with which the operator sent results back. */
export interface ThreadNote {
  key: string
  /** The first result that the note sent back. */
  variant: Variant
  round: VariantFeedback
  /** How many results the note sent back. */
  count: number
}

/**
 * The notes with which the operator sent results back, except for those that a message of the chat
 * already shows.
 */
export function threadNotes(
  tickets: readonly Pick<Ticket, 'variants'>[],
  messages: readonly Message[],
): ThreadNote[] {
  const isSaid = ({ id }: Variant, note: string) =>
    messages.some(({ quote, text }) => quote?.variantId === id && text?.trim() === note.trim())
  const notes = tickets
    .flatMap(({ variants }) => foldVariants(variants))
    .flatMap((variant) =>
      variant.feedback
        .filter(({ message }) => message.trim() && !isSaid(variant, message))
        .map((round) => ({ variant, round })),
    )
  // One note may have sent back several results.
  const told: Note[][] = []
  for (const note of notes) {
    const group = told.find((others) => others.every((other) => isSame(other, note)))
    if (group) group.push(note)
    else told.push([note])
  }
  return told.flatMap(([first, ...others]) => {
    if (!first) return []
    const { at, message } = first.round
    // A result may appear in several rounds.
    const count = new Set([first, ...others].map(({ variant }) => variant.id)).size
    return { key: `${at} ${message}`, ...first, count }
  })
}

type Note = Pick<ThreadNote, 'variant' | 'round'>

/**
 * Each job records the same note at a slightly different time. A note with pins is about one result
 * only.
 */
const isSame = ({ variant, round }: Note, other: Note) =>
  round.message === other.round.message &&
  (round.at === other.round.at ||
    (variant.ticketId !== other.variant.ticketId &&
      !round.pins?.length &&
      Math.abs(timeOf(round.at) - timeOf(other.round.at)) < MINUTE))

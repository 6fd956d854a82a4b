import type { Message } from '@plivan/contract/records/message.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Variant, VariantFeedback } from '@plivan/contract/records/variant.ts'
import { groupBy } from '../../../lib/group-by.ts'
import { foldVariants } from '../../../work/results/fold-variants.ts'

/** A note that sent results back. */
export interface ThreadNote {
  key: string
  /** The first result that it sent back. */
  variant: Variant
  round: VariantFeedback
  /** How many results it sent back. */
  count: number
}

/** The notes with which the operator sent results back, unless a message of the chat tells them. */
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
  const groups = groupBy(notes, ({ round }) => `${round.at} ${round.message}`)
  return [...groups].flatMap(([key, [first, ...others]]) =>
    first ? { key, ...first, count: others.length + 1 } : [],
  )
}

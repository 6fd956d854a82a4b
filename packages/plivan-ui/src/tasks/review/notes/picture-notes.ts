import type { Ticket, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import {
  type Variant,
  type VariantPin,
  VARIANT_PIN_TEXT_MAX,
  VARIANT_PINS_MAX,
} from '@plivan/contract/records/variant.ts'
import { VIDEO_LAST_GATE } from '../../../work/constants.ts'
import type { TaskPin, TaskRecords } from '../../../work/record/task-record.ts'
import { foldVariants } from '../../../work/results/fold-variants.ts'
import { knownVersion } from '../edits/edit-rounds.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { canAskChange } from '../verdicts/verdict-rights.ts'
import { pinsOf } from './shown-pins.ts'

const COPY = REVIEW_COPY.notes

const isClip = ({ media, step }: Variant) => media === 'video' && step === VIDEO_LAST_GATE

/** Whether notes can be pinned to the result now. Videos accept none, because the picture moves. */
export const isPinnable = (variant: Variant, ticket: Pick<Ticket, 'execution'>) =>
  variant.url !== null && !isClip(variant) && canAskChange(ticket, variant)

/** The unsent notes on a result. They are kept when a message leads to a new version of it. */
export const pictureNotes = (
  notes: readonly TaskPin[] | undefined,
  variant: Variant,
  ticket: Pick<Ticket, 'execution'>,
) =>
  isPinnable(variant, ticket)
    ? (notes ?? []).filter(({ step = variant.step }) => step === variant.step)
    : []

/** A result with its unsent notes. */
export interface OpenNotes {
  ticket: Ticket
  variant: Variant
  notes: TaskPin[]
  /** The number of the first note. It continues the numbers of the notes that were already sent. */
  from: number
}

export const openNotes = (tickets: readonly Ticket[], tasks: TaskRecords): OpenNotes[] =>
  tickets.flatMap((ticket) =>
    foldVariants(ticket.variants).flatMap((variant) => {
      const record = tasks[ticket.id]
      const notes = pictureNotes(record?.notes[variant.id], variant, ticket)
      const from = pinsOf(variant, record?.pins[variant.id]).length + 1
      return notes.length > 0 ? { ticket, variant, notes, from } : []
    }),
  )

/** The number of the version that the notes lead to, as the operator sees it. */
export function nextVersion(
  open: readonly OpenNotes[],
  [chat, ...jobs]: readonly TicketSnapshot[],
) {
  const others = jobs.flatMap(({ ticket }) => ticket.variants)
  const versions = open.map(({ variant }) =>
    chat ? knownVersion(chat, variant, others) : variant.version,
  )
  return Math.max(1, ...versions) + 1
}

/** The typed text with the notes below it, numbered like their pins. */
export const notesMessage = (notes: readonly Pick<TaskPin, 'text'>[], words = '') =>
  [words.trim(), ...notes.map(({ text }, place) => `${place + 1}. ${text.trim()}`)]
    .filter(Boolean)
    .join('\n')

export const pinsOfNotes = (notes: readonly TaskPin[]): VariantPin[] =>
  notes.map(({ x, y, text, version }) => ({ x, y, text: text.trim(), version }))

/** Why the notes cannot be sent, or null if they can. */
export function notesRefusal(notes: readonly TaskPin[]) {
  if (notes.length > VARIANT_PINS_MAX) return COPY.tooMany(VARIANT_PINS_MAX)
  const isLong = notes.some(({ text }) => text.trim().length > VARIANT_PIN_TEXT_MAX)
  return isLong ? COPY.tooLong(VARIANT_PIN_TEXT_MAX) : null
}

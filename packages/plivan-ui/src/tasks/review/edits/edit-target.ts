import type { Ticket, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { APPROVED } from '../../../work/constants.ts'
import type { PinDraft, TaskEdit } from '../../../work/record/task-mock-store.ts'
import { earlierRounds } from '../../../work/results/earlier-rounds.ts'
import { lockReason } from '../../model/status/lock-reason.ts'
import { isPinnable } from '../notes/picture-notes.ts'
import { canAskChange } from '../verdicts/verdict-rights.ts'

/** What the next words from the message box are about. */
export type WordsTarget =
  /** They are the note of this pin. */
  | { kind: 'pin'; ticket: Ticket; variant: Variant; draft: PinDraft }
  /** They change a result that waits for a verdict. */
  | { kind: 'review'; ticket: Ticket; variant: Variant }
  /** They open a round that changes a finished result. */
  | { kind: 'finished'; ticket: Ticket; variant: Variant; assetId: string }

interface Chosen {
  draft: PinDraft | null
  editing: TaskEdit | null
}

/** Null when nothing was chosen, or when it can no longer be changed. */
export function wordsTarget(
  { draft, editing }: Chosen,
  chat: TicketSnapshot,
  jobs: readonly Ticket[],
): WordsTarget | null {
  const chosen = draft ?? editing
  const ticket = [chat.ticket, ...jobs].find(({ id }) => id === chosen?.ticketId)
  const variant = ticket && resultsOf(ticket, chat).find(({ id }) => id === chosen?.variantId)
  if (!ticket || !variant) return null
  if (draft) return isPinnable(variant, ticket) ? { kind: 'pin', ticket, variant, draft } : null
  if (editing?.kind === 'review') {
    return canAskChange(ticket, variant) ? { kind: 'review', ticket, variant } : null
  }
  const isFinished = APPROVED.includes(variant.status) && variant.url !== null
  return editing && isFinished && canChangeResults(chat)
    ? { kind: 'finished', ticket, variant, assetId: editing.assetId }
    : null
}

/** Also those of earlier rounds, to which the Library may lead. */
const resultsOf = (ticket: Ticket, chat: TicketSnapshot) =>
  ticket === chat.ticket
    ? [...ticket.variants, ...earlierRounds(chat).flatMap(({ variants }) => variants)]
    : ticket.variants

/** The work of the chat is done, and it takes words. */
export const canChangeResults = (chat: TicketSnapshot) =>
  chat.ticket.archivedAt === null &&
  chat.ticket.execution.status === 'done' &&
  lockReason(chat) === null

import type { Ticket, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { APPROVED } from '../../model/constants.ts'
import { lockReason } from '../../model/lock-reason.ts'
import type { PinDraft, TaskEdit } from '../../state/task-mock-store.ts'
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
  const variant = ticket?.variants.find(({ id }) => id === chosen?.variantId)
  if (!ticket || !variant) return null
  if (draft) return isPinnable(variant, ticket) ? { kind: 'pin', ticket, variant, draft } : null
  if (editing?.kind === 'review') {
    return canAskChange(ticket, variant) ? { kind: 'review', ticket, variant } : null
  }
  const assetId = editing?.assetId ?? variant.saved?.assetId
  return assetId && canChangeFinished(variant, chat)
    ? { kind: 'finished', ticket, variant, assetId }
    : null
}

/** The Library holds the result, and the chat takes words. */
const canChangeFinished = ({ status, saved, url }: Variant, chat: TicketSnapshot) =>
  APPROVED.includes(status) && Boolean(saved && url) && canChangeResults(chat)

/** The work of the chat is done, and it takes words. */
export const canChangeResults = (chat: TicketSnapshot) =>
  chat.ticket.archivedAt === null &&
  chat.ticket.execution.status === 'done' &&
  lockReason(chat) === null

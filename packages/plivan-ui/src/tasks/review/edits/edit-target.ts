import type { Ticket, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { APPROVED } from '../../../work/constants.ts'
import type { PinDraft, TaskEdit, UnseenResult } from '../../../work/record/task-mock-store.ts'
import { earlierRounds } from '../../../work/results/earlier-rounds.ts'
import type { Quoted } from '../../compose/attachments/quoted-variant.tsx'
import { lockReason } from '../../model/status/lock-reason.ts'
import { isPinnable } from '../notes/picture-notes.ts'
import { canAskChange } from '../verdicts/verdict-rights.ts'
import { shiftOf, shownVersion } from './edit-rounds.ts'
import { quotedResult } from './quoted-results.ts'

/** What the next words from the message box are about. */
export type WordsTarget =
  /** They are the note of this pin. */
  | { kind: 'pin'; ticket: Ticket; variant: Variant; draft: PinDraft; quoted: Quoted }
  /** They change a result that waits for a verdict. */
  | {
      kind: 'review'
      ticket: Ticket
      variant: Variant
      quoted: Quoted
      reason?: string | undefined
    }
  /** They open a round that changes a finished result, in this version of it. */
  | { kind: 'finished'; version: number; assetId: string; quoted: Quoted }

interface Chosen {
  draft: PinDraft | null
  editing: TaskEdit | null
}

/** Null when nothing was chosen, or when it can no longer be changed. */
export function editOn(
  { draft, editing }: Chosen,
  chat: TicketSnapshot,
  jobs: readonly Ticket[],
): WordsTarget | null {
  const chosen = draft ?? editing
  const ticket = [chat.ticket, ...jobs].find(({ id }) => id === chosen?.ticketId)
  const variant = ticket && resultsOf(ticket, chat).find(({ id }) => id === chosen?.variantId)
  if (!variant && editing?.kind === 'finished' && editing.unseen) {
    return canChangeResults(chat) ? unseenTarget(editing, editing.unseen) : null
  }
  if (!ticket || !variant) return null
  const shift = shiftOf(
    chat,
    variant,
    jobs.flatMap(({ variants }) => variants),
  )
  const { version } = variant
  const quoted = quotedResult(variant, version, null, shownVersion(variant, shift))
  if (draft) {
    return isPinnable(variant, ticket) ? { kind: 'pin', ticket, variant, draft, quoted } : null
  }
  if (editing?.kind === 'review') {
    return canAskChange(ticket, variant)
      ? { kind: 'review', ticket, variant, quoted, reason: editing.reason }
      : null
  }
  const isFinished = APPROVED.includes(variant.status) && variant.url !== null
  return editing && isFinished && canChangeResults(chat)
    ? { kind: 'finished', version, assetId: editing.assetId, quoted }
    : null
}

const unseenTarget = (
  { variantId, assetId }: Extract<TaskEdit, { kind: 'finished' }>,
  { name, media, pictureUrl, version }: UnseenResult,
): WordsTarget => ({
  kind: 'finished',
  version,
  assetId,
  quoted: {
    variantId,
    name: name.trim() || null,
    version,
    picture: pictureUrl,
    portrait: media === 'video',
  },
})

/** Also those of earlier rounds, to which the Library may lead. */
const resultsOf = (ticket: Ticket, chat: TicketSnapshot) =>
  ticket === chat.ticket
    ? [
        ...ticket.variants,
        ...earlierRounds(chat)
          .toReversed()
          .flatMap(({ variants }) => variants),
      ]
    : ticket.variants

/** The work of the chat is done, and it takes words. */
export const canChangeResults = (chat: TicketSnapshot) =>
  chat.ticket.archivedAt === null &&
  chat.ticket.execution.status === 'done' &&
  lockReason(chat) === null

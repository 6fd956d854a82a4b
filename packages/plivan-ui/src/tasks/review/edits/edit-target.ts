import type { Ticket, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { APPROVED } from '../../../work/constants.ts'
import {
  type PinDraft,
  type TaskEdit,
  type UnseenResult,
  useTaskMockStore,
} from '../../../work/record/task-mock-store.ts'
import { earlierRounds } from '../../../work/results/earlier-rounds.ts'
import { foldVariants } from '../../../work/results/fold-variants.ts'
import type { Quoted } from '../../compose/attachments/quoted-variant.tsx'
import { lockReason } from '../../model/status/lock-reason.ts'
import { isPinnable } from '../notes/picture-notes.ts'
import { canAskChange } from '../verdicts/verdict-rights.ts'
import { knownVersion } from './edit-rounds.ts'
import { quotedResult } from './quoted-results.ts'

/** What the text in the message box is about. */
export type WordsTarget =
  /** The text becomes the note of this pin. */
  | { kind: 'pin'; ticket: Ticket; variant: Variant; draft: PinDraft; quoted: Quoted }
  /** The text asks for a change to a result that waits for a verdict. */
  | {
      kind: 'review'
      ticket: Ticket
      variant: Variant
      quoted: Quoted
      reason?: string | undefined
    }
  /** The text opens a round that changes this version of a finished result. */
  | { kind: 'finished'; version: number; assetId: string; quoted: Quoted }

interface Chosen {
  draft: PinDraft | null
  editing: TaskEdit | null
}

/** The result that the operator has chosen to write about. Null if it can no longer be changed. */
export const wordsTarget = (
  { draft, editing }: Chosen,
  chat: TicketSnapshot,
  jobs: readonly Ticket[],
) => (draft ? draftOn(draft, chat, jobs) : editing && editOn(editing, chat, jobs))

/** The current target of the message box, for use outside components. */
export function wordsTargetNow(chatId: string) {
  const { snapshots } = usePlivan.getState()
  const chat = snapshots[chatId]
  const tickets = Object.values(snapshots).map(({ ticket }) => ticket)
  return chat ? wordsTarget(useTaskMockStore.getState(), chat, tickets) : null
}

/** The pin that is being placed, with its result. */
function draftOn(
  draft: PinDraft,
  chat: TicketSnapshot,
  jobs: readonly Ticket[],
): WordsTarget | null {
  const ticket = [chat.ticket, ...jobs].find(({ id }) => id === draft.ticketId)
  const variant = foldVariants(ticket?.variants ?? []).find(({ id }) => id === draft.variantId)
  return ticket && variant && isPinnable(variant, ticket)
    ? { kind: 'pin', ticket, variant, draft, quoted: quotedNow(variant, chat, jobs) }
    : null
}

/** The result that is being changed. */
function editOn(
  editing: TaskEdit,
  chat: TicketSnapshot,
  jobs: readonly Ticket[],
): WordsTarget | null {
  if (editing.kind === 'finished' && !canChangeResults(chat)) return null
  if (editing.kind === 'finished' && editing.unseen) return unseenTarget(editing, editing.unseen)
  const ticket = [chat.ticket, ...jobs].find(({ id }) => id === editing.ticketId)
  const round = editing.kind === 'finished' ? editing.round : null
  const variants = round === null ? ticket?.variants : itemsOfRound(chat, round)
  const variant = variants?.find(({ id }) => id === editing.variantId)
  if (!ticket || !variant) return null
  if (editing.kind === 'review') {
    const { reason } = editing
    const quoted = quotedNow(variant, chat, jobs)
    return canAskChange(ticket, variant)
      ? { kind: 'review', ticket, variant, quoted, reason }
      : null
  }
  const { assetId, version = variant.version } = editing
  return APPROVED.includes(variant.status) && variant.url !== null
    ? { kind: 'finished', version, assetId, quoted: quotedNow(variant, chat, jobs, version) }
    : null
}

const itemsOfRound = (chat: TicketSnapshot, round: number) =>
  earlierRounds(chat).find(({ revision }) => revision === round)?.variants

/** Quotes one version of a result, with the version number that the operator sees. */
function quotedNow(
  variant: Variant,
  chat: TicketSnapshot,
  jobs: readonly Ticket[],
  version = variant.inUse ?? variant.version,
) {
  const others = jobs.flatMap(({ variants }) => variants)
  return quotedResult(variant, version, null, knownVersion(chat, { ...variant, version }, others))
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

/** Whether the run of the chat is done and the chat accepts messages. */
export const canChangeResults = (chat: TicketSnapshot) =>
  chat.ticket.archivedAt === null &&
  chat.ticket.execution.status === 'done' &&
  lockReason(chat) === null

import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { type ActionResult, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { APPROVED } from '../../work/constants.ts'
import { startRun } from '../../work/start/start-run.ts'
import { autonomyLevelFor, DRAFT_SUBJECT } from '../engine/levels.ts'
import { sharedNow, todayIso } from '../marks/days.ts'
import type { DoneLogState, DraftedRecord } from '../marks/done-log.ts'
import { rendersOf } from '../marks/draft-candidate.ts'
import { draftLogEntry } from '../marks/entries.ts'
import { draftNow, isInRest } from './draft.ts'
import { noteFor } from './notes.ts'
import { madeRenders, withoutOrdered } from './renders.ts'
import { levelsNow, readSlotsAnew, saveLog } from './slots.ts'

type Chat = Pick<TicketSnapshot, 'ticket' | 'requests'>

interface LastDraft extends Chat {
  draft: DraftedRecord
}

/**
 * Autopilot's last draft that was not undone, or 'put away' if it is recent and its chat was
 * archived or deleted before it was done. Throws if the chat cannot be read.
 */
export async function lastDraft({
  drafted,
}: DoneLogState): Promise<LastDraft | 'put away' | undefined> {
  const draft = drafted.find(({ by, undone, claim }) => by === 'auto' && !undone && !claim)
  if (!draft) return undefined
  const chat = await readChat(draft.id)
  if (isInRest(draft.day) && wasPutAway(draft, chat)) return 'put away'
  return chat && { ...chat, draft }
}

/** Whether the chat was archived or deleted before it was done, which counts as an undo. */
function wasPutAway({ day, product, productName }: DraftedRecord, chat: Chat | undefined) {
  if (chat) return chat.ticket.archivedAt !== null && chat.ticket.execution.status !== 'done'
  const approved = madeRenders().filter(({ verdict }) => APPROVED.includes(verdict))
  const kept = rendersOf({ slug: product, name: productName }, approved)
  return !kept.some(({ createdAt }) => createdAt > day)
}

/**
 * Whether only credits are missing. If a member has asked for something else in the chat since,
 * that needs its own approval.
 */
export const lacksCredits = ({ ticket: { archivedAt, execution }, requests }: Chat) =>
  !archivedAt && requests.length <= 1 && execution.failureCode === 'not_enough_credits'

/**
 * Whether the videos are still wanted: the product is for sale, the draft was not dismissed, and no
 * other videos were ordered.
 */
export function isStillWanted({ draft, ticket }: LastDraft) {
  const products = withoutOrdered(useProductsStore.getState().real)
  const product = products.find(({ slug }) => slug === draft.product)
  if (!product || product.stock === 0 || ticket.execution.dismissedAt) return false
  return !rendersOf(product, madeRenders()).some(({ createdAt }) => createdAt > ticket.createdAt)
}

/**
 * Loads the chat, which may belong to a colleague and be missing here. Home can then show what it
 * is waiting for.
 */
const readChat = async (id: string): Promise<Chat | undefined> =>
  (await usePlivan.getState().loadTicket(id)) ?? undefined

/** Whether there are enough credits for the draft now. */
export async function canBePaid({ ticket }: LastDraft) {
  const { balance } = await creditsAdapter.get().refreshAnew()
  return balance !== null && balance >= (ticket.execution.creditsNeeded ?? 0)
}

/** Runs the draft again, as today's draft. */
export async function resumeDraft(last: LastDraft, page: string): Promise<ActionResult> {
  const { draft } = last
  const read = await resultOf(readSlotsAnew('levels'))
  if (!read.ok) return read
  const level = autonomyLevelFor(levelsNow(), DRAFT_SUBJECT)
  if (level !== 'auto') return NOTHING

  const now = sharedNow()
  const record = { ...draft, day: todayIso(now) }
  const product = { slug: draft.product, name: draft.productName }
  const candidate = { product, why: draft.why, ad: null, roas: null }
  const note = noteFor('auto', level)
  const entry = draftLogEntry(candidate, record, page, { by: 'auto', note, now })
  let isFree = false
  // Recorded before anything is paid for, so that it can be undone.
  const noted = await saveLog((log) => {
    const { record: held, failure } = draftNow(log)
    // There is only one draft a day. If it failed, only a person may try again.
    isFree = failure === undefined && (held === undefined || held.id === draft.id)
    if (!isFree) return log
    return {
      ...log,
      log: [entry, ...log.log.filter(({ ticketId }) => ticketId !== draft.id)],
      drafted: [record, ...log.drafted.filter(({ id }) => id !== draft.id)],
    }
  })
  if (!noted.ok) return noted
  if (!isFree) return NOTHING
  const started = await resultOf(startRun(draft.id))
  if (started.ok) return started.value === 'short_of_credits' ? NOTHING : started
  // Another window may have run it at the same moment.
  const chatNow = await readChat(draft.id).catch(() => last)
  return chatNow && !lacksCredits(chatNow) ? NOTHING : started
}

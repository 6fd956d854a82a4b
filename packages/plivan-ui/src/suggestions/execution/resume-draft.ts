import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { type ActionResult, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { isUnknown } from '../../core/errors/api-error.ts'
import { startRun } from '../../work/start/start-run.ts'
import { autonomyLevelFor, DRAFT_SUBJECT } from '../engine/levels.ts'
import { sharedNow, todayIso } from '../marks/days.ts'
import type { DoneLogState, DraftedRecord } from '../marks/done-log.ts'
import { draftLogEntry } from '../marks/entries.ts'
import { isInRest } from './draft.ts'
import { noteFor } from './notes.ts'
import { levelsNow, readSlotsAnew, saveLog } from './slots.ts'

interface LastDraft {
  draft: DraftedRecord
  ticket: Ticket
}

/** What Autopilot has drafted last, unless it was taken back. Throws when that cannot be read. */
export async function lastDraft({ drafted }: DoneLogState): Promise<LastDraft | undefined> {
  const draft = drafted.find(({ by, undone, claim }) => by === 'auto' && !undone && !claim)
  const ticket = draft && (await readTicket(draft.id))
  return ticket && { draft, ticket }
}

/** Whether somebody has lately put the chat away unfinished, which takes its videos back as well. */
export const wasPutAway = ({ draft, ticket }: LastDraft) =>
  Boolean(ticket.archivedAt) && ticket.execution.status !== 'done' && isInRest(draft.day)

export const lacksCredits = ({ ticket: { archivedAt, execution } }: LastDraft) =>
  !archivedAt && execution.failureCode === 'not_enough_credits'

/** A colleague may have filed it, whose chats this board does not show. */
const readTicket = (id: string): Promise<Ticket | undefined> =>
  api.tickets.get(id).then(
    ({ ticket }) => ticket,
    (error: unknown) => {
      if (isUnknown(error)) return undefined
      throw error
    },
  )

/** Runs it once there are enough credits. It is then the draft of that day. */
export async function resumeDraft(
  { draft, ticket }: LastDraft,
  page: string,
): Promise<ActionResult> {
  const { balance } = await creditsAdapter.get().refreshAnew()
  if (balance === null || balance < (ticket.execution.creditsNeeded ?? 0)) return NOTHING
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
  // Before anything is paid for, so that it can be taken back.
  const noted = await saveLog((log) => ({
    ...log,
    log: [entry, ...log.log.filter(({ ticketId }) => ticketId !== draft.id)],
    drafted: [record, ...log.drafted.filter(({ id }) => id !== draft.id)],
  }))
  if (!noted.ok) return noted
  const started = await resultOf(startRun(draft.id))
  if (started.ok) return started.value === 'short_of_credits' ? NOTHING : started
  // Another window may have run it at the same moment.
  const ticketNow = await readTicket(draft.id).catch(() => ticket)
  return ticketNow && !lacksCredits({ draft, ticket: ticketNow }) ? NOTHING : started
}

import { placeOf, standingOf } from '../../campaigns/entry/account-steps.ts'
import { changeAccount } from '../../campaigns/entry/change-account.ts'
import { type ActionResult, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { isNotFound } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { MINUTE } from '../../lib/times.ts'
import { ARCHIVE_COPY } from '../../work/archive/archive-copy.ts'
import {
  invertChange,
  objectsOf,
  sameObjects,
  type SuggestionChange,
  stepsOf,
} from '../engine/change.ts'
import { isRealSuggestionId, type RuleId } from '../engine/suggestion.ts'
import { todayIso, tomorrowIso } from '../marks/days.ts'
import {
  type DoneBy,
  type DoneLogEntry,
  type DoneLogState,
  withSkipped,
  withoutDone,
} from '../marks/done-log.ts'
import { DRAFT_PICK_ID } from '../marks/picks.ts'
import { executedChange, newestEntryOf } from '../marks/taken.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { archiveTicket } from './archive-ticket.ts'
import { chatPage } from './daily-board.ts'
import { loadProposals } from './proposals.ts'
import { saveLog, saveMark, storedDoneLogNow, storedMarksNow } from './slots.ts'

const COPY = SUGGESTIONS_COPY

/** Finds the log entry to undo: by its own id, or else the newest entry of a rule or pick. */
export const entryToUndo = ({ log }: Pick<DoneLogState, 'log'>, id: string) =>
  log.find((entry) => entry.id === id && !entry.undone) ??
  log.find((entry) => entry.rule === id && !entry.undone)

/** Undoes what was changed for a rule. */
export async function takeBackChange(entry: DoneLogEntry): Promise<ActionResult> {
  // With 'you', ads that are paused again can be offered again, unlike those paused by hand.
  const back = await changeBack(entry.change, 'you')
  if (!back.ok) return back
  const objects = entry.objects ?? (entry.change ? objectsOf(entry.change) : [])
  // Written in parallel, so that the card does not disappear between "Done" and "To do".
  await Promise.all([
    noteUndone(entry),
    isRealSuggestionId(entry.rule) && forgetMark(entry.rule, objects),
  ])
  return { ok: true, message: back.message ?? COPY.toasts.undone }
}

/** Undoes a change that has no log entry, using its mark. */
export async function takeBackMark(id: RuleId): Promise<ActionResult> {
  const mark = storedMarksNow().get(id)
  if (!mark) return NOTHING
  const ran = executedChange(mark)
  if (mark.st === 'done' && !ran) {
    const error = new Error(COPY.run.tooOld)
    return { ok: false, why: 'refused', message: error.message, error }
  }
  const back = await changeBack(ran)
  if (!back.ok) return back
  const saved = await saveMark(id, undefined)
  return saved.ok ? { ok: true, message: back.message ?? COPY.toasts.undone } : saved
}

/** Reverts the steps, except where the account has been changed since. */
async function changeBack(
  change: SuggestionChange | null | undefined,
  by?: DoneBy,
): Promise<ActionResult> {
  // Copies are not deleted at Meta.
  if (!change || change.kind === 'copy') return { ok: true }
  const { steps, refusal } = await changeAccount(
    () => {
      const back = stepsOf(invertChange(change))
      // Another ad account may be connected now. The change can be undone once its own account is
      // connected again.
      if (!back.some(({ id }) => placeOf(id))) {
        const error = new Error(COPY.run.notInAccount)
        return { ok: false, why: 'refused', message: error.message, error }
      }
      // In reverse order, so that a replaced ad runs again before its replacement is paused.
      return back.toReversed().filter((step) => standingOf(step) === 'open')
    },
    { by },
  )
  await loadProposals()
  if (refusal) return refusal
  return steps.length > 0 ? { ok: true } : { ok: true, message: COPY.run.changedSince }
}

/**
 * Marks an entry as undone. Its proposal may be offered again, but Autopilot no longer touches what
 * it changed.
 */
async function noteUndone({ id, rule, change }: DoneLogEntry) {
  await saveLog((state) => {
    const log = state.log.map((entry) => (entry.id === id ? { ...entry, undone: true } : entry))
    const objects = change ? objectsOf(change) : []
    if (newestEntryOf(state.log, rule)?.id !== id) return { ...withSkipped(state, objects), log }
    const done = withoutDone(state.done, rule)
    return { ...withSkipped(state, [rule, ...objects]), log, done }
  })
}

/** Removes the mark of the proposal, unless it is now about other ads. */
const forgetMark = (id: RuleId, objects: readonly string[]) =>
  saveMark(id, undefined, (marks) => {
    const mark = marks.get(id)
    const isMeant = mark?.st === 'done' || (mark?.st === 'accepted' && mark.executed !== undefined)
    return !isMeant || !sameObjects(mark.objects, objects)
  })

/** Archives the drafted task. Another one is offered tomorrow, for another product. */
export async function takeBackDraft(entry: DoneLogEntry): Promise<ActionResult> {
  const record = storedDoneLogNow().drafted.find(({ id, undone }) =>
    entry.ticketId ? id === entry.ticketId : !undone,
  )
  // Read before archiving, because the board drops archived tasks.
  const title = record && usePlivan.getState().tickets[record.id]?.title
  let away = ''
  if (record && !record.undone) {
    const archived = await archiveTicket(record.id, record.revision)
    const isDeleted = 'error' in archived && isNotFound(archived.error)
    if (!archived.ok && !isDeleted) return archived
    // Says where to find the chat, since some of its videos may be approved and in use.
    if (!isDeleted) away = `. ${ARCHIVE_COPY.archived(record.number, chatPage())}`
  }
  // The chat may have been renamed after it was paid for.
  const spent = record ? await creditsSpentOn([record.title, title], entry.at) : 0
  const noted = await saveLog((state) => ({
    ...state,
    later: { ...state.later, [DRAFT_PICK_ID]: tomorrowIso() },
    log: state.log.map((other) => (other.id === entry.id ? { ...other, undone: true } : other)),
    drafted: state.drafted.map((other) =>
      other.id === record?.id ? { ...other, undone: true, day: todayIso() } : other,
    ),
  }))
  // Without the note, Autopilot would order more videos tomorrow.
  if (!noted.ok) return noted
  return { ok: true, message: (spent > 0 ? COPY.draft.undone(spent) : COPY.toasts.undone) + away }
}

/**
 * The credits that a task has cost, less refunds. The credit history identifies payments by the
 * title that the task had then.
 */
async function creditsSpentOn(titles: readonly (string | undefined)[], since = '') {
  const ledger = await resultOf(api.creditsLedger({ filter: 'all' }))
  const rows = ledger.ok ? ledger.value.rows : []
  return rows
    .filter((row) => titles.includes(row.title) && Date.parse(row.at) >= Date.parse(since) - MINUTE)
    .reduce((sum, { amount }) => sum - amount, 0)
}

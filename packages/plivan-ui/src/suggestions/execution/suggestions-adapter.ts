import { create } from 'zustand'
import { campaigns } from '../../campaigns/entry/campaigns.ts'
import { type ActionResult, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { derive } from '../../core/adapters/derive.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import {
  isRealSuggestionId,
  type SuggestionRule,
  type SuggestionView,
} from '../engine/suggestion.ts'
import { tomorrowIso } from '../marks/days.ts'
import type { SuggestionMark } from '../marks/suggestion-marks.ts'
import { activeMarks, markFor, standingOf, takenIds } from '../marks/taken.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { carryOut, doneWords, nextCardNumber, partlyDone, withMessage } from './carry-out.ts'
import { readLogAndMarks } from './cut-off.ts'
import { ticketsFor } from './file-tickets.ts'
import { noteFor } from './notes.ts'
import {
  currentSuggestions,
  loadProposals,
  proposalsReading,
  proposalsSource,
  reloadProposals,
} from './proposals.ts'
import { runAdTicket } from './run-ad-ticket.ts'
import {
  loadSlots,
  readSlotsAnew,
  saveMark,
  slotSources,
  storedDoneLogNow,
  storedMarksNow,
  clearSnoozes,
} from './slots.ts'
import { entryToUndo, takeBackChange, takeBackMark } from './take-back.ts'
import { runWaiting } from './waiting.ts'

const COPY = SUGGESTIONS_COPY

/** How long a dismissed card asks for the reason. */
export const DISMISS_ASK_MS = 9000

/**
 * The outcome of accepting a suggestion: it is done or waits on the board. In the sample shop it
 * can also become a task for a chat.
 */
type Taken = ActionResult<{ kind: 'done' | 'pending' | 'task'; view: SuggestionView }>

/** The proposals that have not been dealt with. */
export function openSuggestions(): readonly SuggestionRule[] {
  const rules = currentSuggestions()
  const taken = takenIds(storedMarksNow(), storedDoneLogNow(), rules)
  return rules.filter(({ id }) => !taken.has(id))
}

/** Proposals as cards that members accept, save for later or dismiss. */
export function createRealSuggestionsAdapter() {
  const useAsked = create<{ error: string | null; dismissing: string | null }>(() => ({
    error: null,
    dismissing: null,
  }))
  const runs = new Map<string, Promise<Taken>>()
  let asking: ReturnType<typeof setTimeout> | undefined

  const openRule = (id: string) => openSuggestions().find((rule) => rule.id === id)

  const { getSnapshot, subscribe } = derive([proposalsSource, ...slotSources, useAsked], () => {
    const rules = currentSuggestions()
    const open = openSuggestions()
    const { error, dismissing } = useAsked.getState()
    const marks = activeMarks(storedMarksNow(), rules)
    const reading = proposalsReading()
    return {
      list: open.map(({ view }) => view),
      /** Includes the proposal that was just dismissed, in its old position. */
      listWithDismissing: rules.flatMap((rule) => {
        if (open.includes(rule)) return rule.view
        return rule.id === dismissing ? { ...rule.view, dismissing: true } : []
      }),
      marks: Object.fromEntries([...marks].map(([id, mark]) => [id, shownMark(mark)])),
      dismissing,
      snoozed: [...marks.values()].filter(({ st }) => st === 'snoozed').length,
      count: open.length,
      /** Changes that were interrupted half way. */
      halfDone: [...marks.values()].filter(
        (mark) => standingOf(mark) === 'waiting' && mark.executed !== undefined,
      ).length,
      status: reading.status,
      error: error ?? reading.error,
      errorCode: error === null ? reading.errorCode : undefined,
    }
  })

  /** Remembers why a write failed, until a later one succeeds. */
  function told<Result extends ActionResult>(result: Result) {
    const error = !result.ok && 'message' in result ? result.message : null
    useAsked.setState({ error })
    return result
  }

  async function accept(id: string): Promise<Taken> {
    const rule = openRule(id)
    if (!rule) return NOTHING
    const read = await readLogAndMarks()
    if (!read.ok) return read
    if (!openRule(id)) return NOTHING

    const { tickets, refusal } = await ticketsFor(rule)
    const taskIds = tickets?.map((ticket) => ticket.id)
    const number = tickets?.[0]?.number
    if (refusal) {
      // Keeps the tickets that were filed, so that they are run later and not filed twice.
      if (taskIds && taskIds.length > 0) await putDown(rule, taskIds, number)
      return told(refusal)
    }
    const outcome = await carryOut({
      rule,
      by: 'you',
      note: noteFor('you', 'suggest'),
      taskIds,
      number,
      runTicket: runAdTicket,
      isTaken: (marks) => takenIds(marks, storedDoneLogNow(), [rule]).has(rule.id),
    })
    if (outcome.refusal) return told(partlyDone(outcome, rule))
    return done(rule, doneWords(outcome, rule))
  }

  const done = ({ id, view }: SuggestionRule, message: string): Taken => ({
    ok: true,
    kind: 'done',
    view,
    message,
    undo: () => undo(id),
  })

  const putDown = (rule: SuggestionRule, taskIds: string[], number = nextCardNumber()) =>
    saveMark(
      rule.id,
      markFor(rule, {
        st: 'accepted',
        pending: true,
        number,
        movedAt: timeStamp(),
        taskId: taskIds[0],
        taskIds: taskIds.length > 0 ? taskIds : undefined,
      }),
    )

  /** Allows one run at a time for each rule. A second press gets the result of the first one. */
  function running(id: string, run: () => Promise<Taken>) {
    const begun = runs.get(id) ?? run().finally(() => runs.delete(id))
    runs.set(id, begun)
    return begun
  }

  async function undo(id: string): Promise<ActionResult> {
    const read = await readLogAndMarks()
    if (!read.ok) return read
    if (!isRealSuggestionId(id)) return NOTHING
    const mark = storedMarksNow().get(id)
    const entry = mark?.executed && entryToUndo(storedDoneLogNow(), id)
    const result = await (entry ? takeBackChange(entry) : takeBackMark(id))
    if (useAsked.getState().dismissing === id) useAsked.setState({ dismissing: null })
    return told(result)
  }

  async function putAway(id: string, mark: Pick<SuggestionMark, 'st'> & Partial<SuggestionMark>) {
    const read = await readLogAndMarks()
    if (!read.ok) return told(read)
    const rule = openRule(id)
    return rule ? told(await saveMark(rule.id, markFor(rule, mark))) : NOTHING
  }

  return {
    getSnapshot,
    subscribe,
    async load() {
      await Promise.all([loadSlots(), campaigns().load(), loadProposals()])
      return getSnapshot()
    },
    async reload() {
      await Promise.all([resultOf(readSlotsAnew('log', 'marks')), reloadProposals()])
      return getSnapshot()
    },
    reset() {
      clearTimeout(asking)
      runs.clear()
      useAsked.setState(useAsked.getInitialState(), true)
    },

    accept: (id: string) => running(id, () => accept(id)),
    /** Files the tickets of a change, which then waits on the board. */
    async moveToTodo(id: string): Promise<Taken> {
      if (runs.has(id)) {
        const error = new Error(COPY.run.alreadyRunning)
        return { ok: false, why: 'refused', message: error.message, error }
      }
      const read = await readLogAndMarks()
      if (!read.ok) return read
      const rule = openRule(id)
      if (!rule) return NOTHING
      const { tickets = [], refusal } = await ticketsFor(rule)
      if (refusal && tickets.length === 0) return told(refusal)
      const saved = await putDown(
        rule,
        tickets.map((ticket) => ticket.id),
        tickets[0]?.number,
      )
      if (!saved.ok) return told(withMessage(saved, COPY.run.notRecorded))
      if (refusal) return told(refusal)
      return { ok: true, kind: 'pending', view: rule.view, message: COPY.run.plan(rule.view.verb) }
    },
    /** Makes a waiting change, or the rest of it. */
    runPending: (id: string) =>
      running(id, async () => {
        if (!isRealSuggestionId(id)) return NOTHING
        const result = told(await runWaiting(id))
        return result.ok ? done(result.rule, result.message ?? '') : result
      }),
    /** Links a chat to a suggestion. */
    async linkTask(id: string, taskId: string) {
      const mark = isRealSuggestionId(id) && storedMarksNow().get(id)
      if (mark) told(await saveMark(id, { ...mark, taskId }))
    },

    async dismiss(id: string): Promise<ActionResult> {
      const saved = await putAway(id, { st: 'dismissed' })
      if (!saved.ok || !isRealSuggestionId(id)) return saved
      useAsked.setState({ dismissing: id })
      clearTimeout(asking)
      asking = setTimeout(() => useAsked.setState({ dismissing: null }), DISMISS_ASK_MS)
      return { ok: true, message: COPY.toasts.dismissed, undo: () => undo(id) }
    },
    async giveReason(id: string, reason: 'nr' | 'done' | 'later'): Promise<ActionResult> {
      const mark = isRealSuggestionId(id) && storedMarksNow().get(id)
      if (!mark) return NOTHING
      const isLater = reason === 'later'
      const saved = await saveMark(
        id,
        isLater ? { ...mark, st: 'snoozed', snoozedUntil: tomorrowIso() } : { ...mark, reason },
      )
      if (!told(saved).ok) return saved
      useAsked.setState({ dismissing: null })
      return { ok: true, message: isLater ? COPY.toasts.backTomorrow : COPY.toasts.noted }
    },
    async notNow(id: string): Promise<ActionResult> {
      const saved = await putAway(id, { st: 'snoozed', snoozedUntil: tomorrowIso() })
      return saved.ok
        ? { ok: true, message: COPY.toasts.backTomorrow, undo: () => undo(id) }
        : saved
    },
    /** Brings back all snoozed proposals. */
    async wake() {
      told(await clearSnoozes())
    },
    undo,
  }
}

type ShownMark = Omit<SuggestionMark, 'number' | 'movedAt' | 'doneAt'> & {
  card?: ReturnType<typeof cardOf>
}

const shownMark = ({
  st,
  taskId,
  taskIds,
  reason,
  pending,
  view,
  ...mark
}: SuggestionMark): ShownMark => ({
  st,
  taskId,
  taskIds,
  reason,
  pending,
  view,
  card: cardOf(mark),
})

/** The number and times on the card of an accepted suggestion. */
function cardOf({
  number,
  movedAt,
  doneAt,
}: Pick<SuggestionMark, 'number' | 'movedAt' | 'doneAt'>) {
  const at = Date.parse(movedAt ?? '')
  if (number === undefined || Number.isNaN(at)) return undefined
  return { number, at, doneAt: Date.parse(doneAt ?? '') || null }
}

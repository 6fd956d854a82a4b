import { create } from 'zustand'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { campaigns } from '../../campaigns/entry/campaigns.ts'
import {
  type ActionNotDone,
  type ActionResult,
  NOTHING,
  resultOf,
} from '../../core/actions/action-result.ts'
import { derive } from '../../core/adapters/derive.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { onServerBack } from '../../core/transport/server-news.ts'
import type { MissionContext, MissionId } from '../../wizard/entry/missions.ts'
import {
  type AutonomyFamily,
  type AutonomyLevel,
  autonomyLabel,
  type AutonomyLevels,
} from '../engine/levels.ts'
import { isRealSuggestionId, type SuggestionRule } from '../engine/suggestion.ts'
import { isOnDay, todayIso, tomorrowIso } from '../marks/days.ts'
import { type DoneLogState, type Receipt, withoutDone } from '../marks/done-log.ts'
import { newOwnTask, type OwnTaskInput } from '../marks/own-task.ts'
import { DRAFT_PICK_ID, isFlowPickId } from '../marks/picks.ts'
import { receiptFor } from '../marks/receipts.ts'
import { activeMarks, hasRunningChange, newestEntryOf, takenIds } from '../marks/taken.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { createAutoRun } from './auto-run.ts'
import { readLogAndMarks } from './cut-off.ts'
import { chatPage, dailyBoard } from './daily-board.ts'
import { draftNow, executeDraft } from './draft.ts'
import { execute } from './execute.ts'
import { createFlowPicks, type Flows } from './flows.ts'
import {
  currentSuggestions,
  loadProposals,
  proposalsSource,
  receiptContext,
  reloadProposals,
} from './proposals.ts'
import { refreshRenders, rendersStore } from './renders.ts'
import {
  levelsNow,
  loadSlots,
  readSlotsAnew,
  saveLevels,
  saveLog,
  slotSources,
  storedDoneLogNow,
  storedMarksNow,
} from './slots.ts'
import { entryToUndo, takeBackChange, takeBackDraft } from './take-back.ts'
import { runWaiting } from './waiting.ts'

const COPY = SUGGESTIONS_COPY

/** The result of pressing a card. */
export type StartOutcome =
  | { kind: 'none' }
  | { kind: 'done'; result: ActionResult }
  /** The change is shown before it is made. */
  | { kind: 'review'; receipt: Receipt }
  /** Sample shop only: opens a chat that begins with this text. */
  | { kind: 'generate'; words: string }
  /** Sample shop only: starts a mission with this context. */
  | { kind: 'mission'; mission: MissionId; context: MissionContext }

/** How often to check on a change that another window is making. */
const WATCH_MS = 5000

interface PicksState {
  error: string | null
  /** True if the error is only about a failed read. It is cleared when the server answers again. */
  isUnread: boolean
  started: ReadonlySet<string>
}

interface Options {
  /** Missing while the flows feature is not released. */
  flows?: Flows
}

/** The day's picks: what the shop's members or Autopilot could do today. */
export function createRealAutonomyAdapter({ flows }: Options = {}) {
  const usePicks = create<PicksState>(() => ({
    error: null,
    isUnread: false,
    started: new Set(),
  }))
  const flowPicks = flows && createFlowPicks(flows)
  const starting = new Map<string, Promise<StartOutcome>>()

  const setStarted = (id: string, isStarted: boolean) =>
    usePicks.setState(({ started }) => {
      const next = new Set(started)
      if (isStarted) next.add(id)
      else next.delete(id)
      return { started: next }
    })

  const flowNow = (log: DoneLogState) => flowPicks?.flowNow(log)

  const { getSnapshot, subscribe } = derive(
    [
      proposalsSource,
      ...slotSources,
      usePicks,
      rendersStore,
      useProductsStore,
      usePlivan,
      ...(flows ? [flows] : []),
    ],
    () => {
      const log = storedDoneLogNow()
      const levels = levelsNow()
      const { daily, done, doing } = dailyBoard(log, flowNow(log))
      const { error, started } = usePicks.getState()
      return {
        levels,
        label: autonomyLabel(levels),
        log: log.log,
        logMeta: doneLogMeta(log),
        daily,
        done,
        started: Object.fromEntries([...started, ...doing].map((id) => [id, true as const])),
        putOffCount: Object.keys(log.later).length,
        drafted: log.drafted,
        error,
      }
    },
  )

  const ruleOf = (id: string) => currentSuggestions().find((rule) => rule.id === id)
  const isTaken = (rule: SuggestionRule) =>
    takenIds(storedMarksNow(), storedDoneLogNow(), [rule]).has(rule.id)

  const newestEntry = (id: string) => newestEntryOf(storedDoneLogNow().log, id)?.id

  /** Whether the pick would now change something other than what the operator was shown. */
  function hasTurned(id: string, { rows }: Receipt) {
    // A flow pick stays the same even when the number of waiting people changes.
    if (isFlowPickId(id)) return false
    const rule = ruleOf(id)
    const now =
      getSnapshot().daily.find((item) => item.id === id)?.receipt ??
      (rule && receiptFor(rule, receiptContext()))
    return now && linesOf(now.rows) !== linesOf(rows)
  }

  /** Carries out a pick that the operator has approved, unless it has changed since it was `shown`. */
  async function approve(id: string, shown?: Receipt | null): Promise<ActionResult> {
    if (shown && hasTurned(id, shown)) return NOTHING
    const before = newestEntry(id)
    // A colleague may be making the same change, or its result could not be saved yet.
    const result = await carryOutPick(id).finally(watchOthers)
    // The error shown may be about this pick.
    if (result.ok) usePicks.setState({ error: null })
    const entry = newestEntry(id)
    // Undoes only this entry, not what the same pick changed on another day.
    return result.ok && entry && entry !== before ? { ...result, undo: () => undo(entry) } : result
  }

  async function carryOutPick(id: string): Promise<ActionResult> {
    const log = storedDoneLogNow()
    if (id === DRAFT_PICK_ID) {
      const { candidate } = draftNow(log)
      return candidate && !log.later[id] ? executeDraft(candidate, 'you', chatPage()) : NOTHING
    }
    if (isFlowPickId(id)) {
      const pick = flowNow(log)
      return flowPicks && pick?.id === id ? flowPicks.executeFlow(pick, 'you') : NOTHING
    }
    const isBegun =
      isRealSuggestionId(id) && activeMarks(storedMarksNow(), currentSuggestions()).has(id)
    const waiting = isBegun ? await runWaiting(id) : NOTHING
    if (waiting.ok || waiting.why !== 'nothing') return waiting
    const rule = ruleOf(id)
    if (!rule || isTaken(rule)) return NOTHING
    const read = await readLogAndMarks()
    return read.ok ? execute(rule, 'you') : read
  }

  async function press(id: string): Promise<StartOutcome> {
    const log = storedDoneLogNow()
    if (log.own.some((task) => task.id === id)) {
      if (log.done[id]) return { kind: 'none' }
      return { kind: 'done', result: await tickOff(id) }
    }
    const rule = ruleOf(id)
    const isWaiting = getSnapshot().daily.some((item) => item.id === id && item.waits)
    if (rule && !isWaiting && rule.change.kind === 'budget') {
      return isTaken(rule)
        ? { kind: 'none' }
        : { kind: 'review', receipt: receiptFor(rule, receiptContext()) }
    }
    setStarted(id, true)
    try {
      const result = await approve(id)
      return !result.ok && result.why === 'nothing' ? { kind: 'none' } : { kind: 'done', result }
    } finally {
      // The pick is now either done or offered again.
      setStarted(id, false)
    }
  }

  const tickOff = (id: string) =>
    saveLog((log) => ({
      ...log,
      done: { ...log.done, [id]: true },
      own: log.own.map((task) => (task.id === id ? { ...task, tickedAt: timeStamp() } : task)),
    })).then((saved): ActionResult =>
      saved.ok ? { ok: true, message: COPY.own.ticked, undo: () => undo(id) } : saved,
    )

  async function undo(id: string): Promise<ActionResult> {
    const read = await readLogAndMarks()
    if (!read.ok) return read
    const log = storedDoneLogNow()
    if (log.own.some((task) => task.id === id)) return untick(id)
    const entry = entryToUndo(log, id)
    if (!entry) return NOTHING
    if (entry.rule === DRAFT_PICK_ID) return takeBackDraft(entry)
    if (isFlowPickId(entry.rule)) return flowPicks ? flowPicks.takeBack(entry) : NOTHING
    return takeBackChange(entry)
  }

  const untick = (id: string) =>
    saveLog((log) => ({
      ...log,
      done: withoutDone(log.done, id),
      own: log.own.map((task) => (task.id === id ? { ...task, tickedAt: undefined } : task)),
    }))

  const isKnown = (id: string) =>
    getSnapshot().daily.some((item) => item.id === id) || ruleOf(id) !== undefined

  const tellFailure = (result: ActionNotDone, isUnread = false) => {
    if ('message' in result) usePicks.setState({ error: result.message, isUnread })
  }
  onServerBack(() => {
    if (usePicks.getState().isUnread) usePicks.setState({ error: null })
  })
  const auto = createAutoRun({ flowPicks, tellFailure })

  /** Checks on a change that another window is making, until it is finished or cut off. */
  let watching: ReturnType<typeof setTimeout> | undefined
  function watchOthers() {
    // Keeps a scheduled check: Autopilot may be waiting for a change that has just ended.
    if (!hasRunningChange(storedMarksNow())) return
    clearTimeout(watching)
    watching = setTimeout(() => void lookAgain(), WATCH_MS)
  }
  async function lookAgain() {
    await resultOf(readSlotsAnew('log', 'marks'))
    if (!hasRunningChange(storedMarksNow())) {
      await reload()
      // Autopilot was waiting for that change, or has to record it if it was cut off.
      await auto.run()
    }
    watchOthers()
  }
  const reload = () =>
    Promise.all([resultOf(readSlotsAnew('log', 'marks', 'levels')), reloadProposals()])

  async function save(changes: Partial<AutonomyLevels>): Promise<ActionResult> {
    const saved = await saveLevels(changes)
    if (!saved.ok) return saved
    auto.stop()
    return { ok: true, message: autonomyLabel(saved.levels) }
  }

  return {
    getSnapshot,
    subscribe,
    async load() {
      await Promise.all([
        loadSlots(),
        campaigns().load(),
        loadProposals(),
        // Videos and products change while the window is open.
        refreshRenders(),
        useProductsStore.getState().refresh(),
        flows?.load(),
      ])
      return getSnapshot()
    },
    async reload() {
      await reload()
      return getSnapshot()
    },
    reset() {
      auto.stop()
      clearTimeout(watching)
      starting.clear()
      flowPicks?.reset()
      usePicks.setState(usePicks.getInitialState(), true)
    },

    save,
    setLevel: (family: AutonomyFamily, level: AutonomyLevel) => save({ [family]: level }),
    /** Takes the actions that the levels allow without approval. Returns how many were taken. */
    async autoRun() {
      usePicks.setState({ error: null })
      const count = await auto.run()
      watchOthers()
      return count
    },
    /** A second press of a card returns the promise of the first. */
    start(id: string) {
      const running = starting.get(id) ?? press(id).finally(() => starting.delete(id))
      starting.set(id, running)
      return running
    },
    approve,
    undo,
    async markDone(id: string) {
      if (isKnown(id)) await saveLog((log) => ({ ...log, done: { ...log.done, [id]: true } }))
    },
    async putOff(id: string): Promise<ActionResult> {
      if (!isKnown(id)) return NOTHING
      const saved = await saveLog((log) => ({
        ...log,
        later: { ...log.later, [id]: tomorrowIso() },
      }))
      return saved.ok ? { ok: true, message: COPY.toasts.backTomorrow } : saved
    },
    async addOwn(input: OwnTaskInput) {
      const own = newOwnTask(input)
      if (!own) return null
      const saved = await saveLog((log) => ({ ...log, own: [...log.own, own] }))
      return saved.ok ? own : null
    },
  }
}

/** The rows as text, sorted so that their order does not matter. */
const linesOf = (rows: Receipt['rows']) =>
  rows
    .map((row) => row.join(' '))
    .toSorted()
    .join('\n')

/** How much was done today, in words. */
export function doneLogMeta({ log }: Pick<DoneLogState, 'log'>) {
  const today = todayIso()
  const ofToday = log.filter(({ at }) => isOnDay(at, today))
  if (log.length === 0) return ''
  return COPY.log.summary(
    ofToday.filter(({ undone }) => !undone).length,
    ofToday.filter(({ undone }) => undone).length,
  )
}

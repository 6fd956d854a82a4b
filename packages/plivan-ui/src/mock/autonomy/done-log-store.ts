import { create } from 'zustand'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { type AutonomyLevels, parseLevels } from '../../suggestions/engine/levels.ts'
import { entryToUndo } from '../../suggestions/execution/take-back.ts'
import { todayIso, tomorrowIso } from '../../suggestions/marks/days.ts'
import {
  type DoneLogEntry,
  type DoneLogState,
  parseDoneLog,
  withoutDone,
} from '../../suggestions/marks/done-log.ts'
import { newOwnTask, type OwnTaskInput } from '../../suggestions/marks/own-task.ts'
import { SUGGESTIONS_COPY } from '../../suggestions/suggestions-copy.ts'

const { toasts: TOASTS, own: OWN } = SUGGESTIONS_COPY

/** The sample shop's autonomy levels: how much may be done without asking. */
export const useAutonomyStore = Object.assign(
  create<{ levels: AutonomyLevels }>(() => ({ levels: parseLevels(null) })),
  { reset: () => useAutonomyStore.setState({ levels: parseLevels(null) }) },
)

const EMPTY = parseDoneLog(null, '')

/** Which of the day's picks were done, postponed or undone. */
export const useDoneLogStore = Object.assign(
  create<DoneLogState>(() => EMPTY),
  {
    reset() {
      waysBack.clear()
      setState(EMPTY)
    },
  },
)
const { getState, setState } = useDoneLogStore

/** The functions that undo the changes, by the id of the log entry. */
const waysBack = new Map<string, () => Promise<ActionResult>>()

/** Logs a completed pick, with the function that undoes it. */
export function logDone(entry: DoneLogEntry, takeBack: () => Promise<ActionResult>) {
  waysBack.set(entry.id, takeBack)
  setState(({ done, log }) => ({
    done: { ...done, [entry.rule]: entry.by === 'auto' ? 'auto' : true },
    log: [entry, ...log],
  }))
}

/** Undoes a log entry, the newest entry of a pick, or a task that was ticked off. */
export async function undo(id: string): Promise<ActionResult> {
  const { own, log } = getState()
  if (own.some((task) => task.id === id)) {
    setState(({ done }) => ({ done: withoutDone(done, id) }))
    return { ok: true }
  }
  const entry = entryToUndo({ log }, id)
  if (!entry) return NOTHING
  await waysBack.get(entry.id)?.()
  waysBack.delete(entry.id)
  setState(({ done, skipped, log: present }) => ({
    done: withoutDone(done, entry.rule),
    // Prevents the pick from being done automatically again.
    skipped: { ...skipped, [entry.rule]: true },
    log: present.map((one) => (one.id === entry.id ? { ...one, undone: true } : one)),
  }))
  return { ok: true, message: TOASTS.undone }
}

export const markDone = (id: string) => setState(({ done }) => ({ done: { ...done, [id]: true } }))

export function tickOff(id: string): ActionResult {
  markDone(id)
  return { ok: true, message: OWN.ticked, undo: () => undo(id) }
}

export function putOff(id: string): ActionResult {
  setState(({ later }) => ({ later: { ...later, [id]: tomorrowIso() } }))
  return { ok: true, message: TOASTS.backTomorrow }
}

export const isPutOff = ({ later }: Pick<DoneLogState, 'later'>, id: string) =>
  (later[id] ?? '') > todayIso()

export function addOwn(input: OwnTaskInput) {
  const task = newOwnTask(input)
  if (task) setState(({ own }) => ({ own: [...own, task] }))
  return task
}

import { type ActionResult, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { autonomyLevelFor, autonomyModeFor, type AutonomySubject } from '../engine/levels.ts'
import { isOnDay, sharedNow, todayIso } from '../marks/days.ts'
import {
  type DoneBy,
  type DoneLogEntry,
  type DoneLogState,
  withoutDone,
} from '../marks/done-log.ts'
import { flowLogEntry } from '../marks/entries.ts'
import { flowIdOfPick, type FlowPick, flowPickId, isFlowPickId } from '../marks/picks.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { noteFor } from './notes.ts'
import { levelsNow, readSlotsAnew, saveLog, storedDoneLogNow } from './slots.ts'

/** The part of the follow-up flows that the picks use. */
export interface Flows {
  getSnapshot: () => {
    flowsStatus: string
    /**
     * Flows that are turned off although people are waiting for them, the one with the most people
     * first.
     */
    waiting: readonly Omit<FlowPick, 'id'>[]
  }
  subscribe: (listener: () => void) => () => void
  load: () => Promise<unknown>
  reload: () => Promise<unknown>
  turnOn: (flowId: string) => Promise<ActionResult>
  turnOff: (flowId: string) => Promise<ActionResult>
}

/** The first waiting flow that has not been turned on, postponed or turned off again. */
export function flowCandidate(
  waiting: readonly Omit<FlowPick, 'id'>[],
  { done, later, skipped }: Pick<DoneLogState, 'done' | 'later' | 'skipped'>,
): FlowPick | undefined {
  return waiting
    .map((flow) => ({ ...flow, id: flowPickId(flow.flow.id) }))
    .find(({ id }) => !done[id] && !later[id] && !skipped[id])
}

export const flowSubjectOf = ({ discount }: FlowPick): AutonomySubject => ({
  kind: 'flow',
  discount,
})

export const todaysFlowPick = ({ log }: DoneLogState) =>
  log.some(({ rule, at }) => isFlowPickId(rule) && isOnDay(at, todayIso()))

/** Turns each flow on once. Autopilot turns on at most one a day. */
export function createFlowPicks(flows: Flows) {
  const turningOn = new Map<string, { by: DoneBy; result: Promise<ActionResult> }>()
  /** Flows that were turned on although the log could not be saved. The operator has been told. */
  const unfiled = new Set<string>()

  const flowNow = (log: DoneLogState) => flowCandidate(flows.getSnapshot().waiting, log)

  async function executeFlow(pick: FlowPick, by: DoneBy): Promise<ActionResult> {
    const running = turningOn.get(pick.id)
    if (running) {
      const result = await running.result
      const didNothing = !result.ok && result.why === 'nothing'
      return didNothing && by === 'you' && running.by === 'auto' ? executeFlow(pick, by) : result
    }
    const result = turnOn(pick, by)
    turningOn.set(pick.id, { by, result })
    return result.finally(() => turningOn.delete(pick.id))
  }

  async function turnOn(asked: FlowPick, by: DoneBy): Promise<ActionResult> {
    const isAuto = by === 'auto'
    if (isAuto) {
      if (unfiled.size > 0) return NOTHING
      const read = await resultOf(flows.reload())
      if (!read.ok || flows.getSnapshot().flowsStatus !== 'ready') return NOTHING
    }
    const read = await resultOf(isAuto ? readSlotsAnew('log', 'levels') : readSlotsAnew('log'))
    if (!read.ok) return read
    const log = storedDoneLogNow()
    const levels = levelsNow()
    if (!flowCandidate([asked], log)) return NOTHING
    const pick = isAuto ? flowNow(log) : asked
    if (pick?.id !== asked.id) return NOTHING
    const subject = flowSubjectOf(pick)
    const mayAct = !todaysFlowPick(log) && autonomyModeFor(levels, subject) === 'auto'
    if (isAuto && !mayAct) return NOTHING

    const result = await flows.turnOn(pick.flow.id)
    if (!result.ok) return result
    const note = noteFor(by, autonomyLevelFor(levels, subject))
    const entry = flowLogEntry(pick, { by, note, now: sharedNow() })
    const filed = await saveLog((state) => ({
      ...state,
      log: [entry, ...state.log],
      done: { ...state.done, [pick.id]: isAuto ? 'auto' : true },
    }))
    if (filed.ok) {
      unfiled.delete(pick.id)
      return result
    }
    unfiled.add(pick.id)
    const off = await flows.turnOff(pick.flow.id)
    const reason = 'message' in filed ? filed.message : ''
    const message = SUGGESTIONS_COPY.flow.notFiled(pick.flow.name, off.ok, reason)
    return { ok: false, why: 'refused', message, error: new Error(message) }
  }

  return {
    flows,
    flowNow,
    executeFlow,
    async takeBack({ id, rule, flowId = flowIdOfPick(rule) }: DoneLogEntry): Promise<ActionResult> {
      const off = await flows.turnOff(flowId)
      if (!off.ok) return off
      await saveLog((state) => ({
        ...state,
        done: withoutDone(state.done, rule),
        skipped: { ...state.skipped, [rule]: true },
        log: state.log.map((entry) => (entry.id === id ? { ...entry, undone: true } : entry)),
      }))
      return { ok: true, message: SUGGESTIONS_COPY.toasts.undone }
    },
    reset() {
      turningOn.clear()
      unfiled.clear()
    },
  }
}

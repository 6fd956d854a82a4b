import type { Json } from '@plivan/contract/records/shared.ts'
import { z } from 'zod'
import { type ActionResult, resultOf } from '../../core/actions/action-result.ts'
import { getStateStore } from '../../core/slots/server-state.ts'
import { isStateObject } from '../../core/slots/state-object.ts'
import { readSucceeded } from '../../core/slots/state-slot.ts'
import { toStored } from '../../core/slots/stored-value.ts'
import { readable } from '../../lib/readable.ts'
import { type AutonomyLevels, parseLevels } from '../engine/levels.ts'
import type { RuleId } from '../engine/suggestion.ts'
import { sharedNow, todayIso } from '../marks/days.ts'
import {
  DONE_LOG_STATE_KEY,
  type DoneLogState,
  parseDoneLog,
  serializeDoneLog,
  trimDoneLog,
} from '../marks/done-log.ts'
import {
  parseMarks,
  serializeMarks,
  SUGGESTIONS_STATE_KEY,
  type SuggestionMark,
  type SuggestionMarks,
  trimMarks,
  withoutSpentChanges,
} from '../marks/suggestion-marks.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'

/** The key of the autonomy levels, which all members of the shop share. */
const AUTONOMY_STATE_KEY = 'autonomy'

const store = getStateStore()
const valueOf = (key: string) => store.slot('org', key).value

export const SLOT_KEYS = {
  log: DONE_LOG_STATE_KEY,
  marks: SUGGESTIONS_STATE_KEY,
  levels: AUTONOMY_STATE_KEY,
  running: 'autopilot-running',
} as const

export const storedMarksNow = () => parseMarks(valueOf(SLOT_KEYS.marks), todayIso())
export const storedDoneLogNow = () => parseDoneLog(valueOf(SLOT_KEYS.log), todayIso())

const ids = readable(z.string())
const RunningSchema = z.object({
  /** When the account was read. */
  at: z.string().catch(''),
  ads: ids,
  /** Paused ads that have spent money, and so have figures to judge them by. */
  rested: ids,
  /** The ads that people have switched directly at Meta, and the ad sets that they have stopped. */
  left: ids,
})
type Running = z.infer<typeof RunningSchema>

/**
 * The most ids stored in `ads` and in `left`. A slot has room for twice as many, so `rested` gets
 * what these two do not need.
 */
const RUNNING_MAX = 1400

const runningIn = (value: Json): Running =>
  RunningSchema.safeParse(value).data ?? { at: '', ads: [], rested: [], left: [] }
/** What Autopilot saw at its last check. */
export const savedRunning = () => runningIn(valueOf(SLOT_KEYS.running))

/**
 * Saves what Autopilot saw, without the last ads if there are too many. Ads and ad sets that have
 * `started` again are no longer left to people.
 */
export const saveRunning = ({ left, ...seen }: Running, started: ReadonlySet<string>) =>
  resultOf(
    store.update('org', SLOT_KEYS.running, (value) => {
      const held = runningIn(value)
      // Another window may have saved a later check.
      const isOlder = held.at > seen.at
      const { at, ...last } = isOlder ? held : seen
      const still = held.left.filter((id) => isOlder || !started.has(id))
      const ads = last.ads.slice(0, RUNNING_MAX)
      const all = [...new Set([...left, ...still])].slice(0, RUNNING_MAX)
      const room = 2 * RUNNING_MAX - ads.length - all.length
      return { at, ads, rested: last.rested.slice(0, room), left: all }
    }),
  )

const levelsIn = (value: Json) => parseLevels(isStateObject(value) ? value.levels : undefined)
export const levelsNow = () => levelsIn(valueOf(SLOT_KEYS.levels))

/** One source for each slot, for `derive`. */
export const slotSources = Object.values(SLOT_KEYS).map((key) => ({
  getState: () => store.slot('org', key),
  subscribe: store.subscribe,
}))

export const loadSlots = () => store.prefetch('org', Object.values(SLOT_KEYS))

/** Reads slots again, since other members and windows may have changed them. Throws if that fails. */
export async function readSlotsAnew(...slots: (keyof typeof SLOT_KEYS)[]) {
  const keys = slots.map((slot) => SLOT_KEYS[slot])
  await store.prefetch('org', keys, true)
  const failed = keys.map((key) => store.slot('org', key)).find((slot) => !readSucceeded(slot))
  if (failed) throw new Error(failed.error ?? SUGGESTIONS_COPY.run.notRead)
}

/** Changes the marks. `change` returns undefined when there is nothing to write. */
const updateMarks = (change: (marks: SuggestionMarks) => SuggestionMarks | undefined) =>
  store.update('org', SLOT_KEYS.marks, (value) => {
    const marks = change(parseMarks(value, todayIso()))
    return marks && serializeMarks(trimMarks(withoutSpentChanges(marks, sharedNow())))
  })

/**
 * Sets or removes the mark of a rule. `isTaken` checks what is stored at the moment of writing, so
 * that only one of two windows continues. For the other, nothing is written and `taken` is true.
 */
export async function saveMark(
  id: RuleId,
  mark: SuggestionMark | undefined,
  isTaken: (marks: SuggestionMarks) => boolean = () => false,
): Promise<ActionResult<{ taken: boolean }>> {
  let taken = false
  let isSent = false
  const written = await resultOf(
    updateMarks((marks) => {
      // On a retry, this mark may already be stored, with a colleague's change on top.
      const isThere = isSent && mark && marks.get(id)?.movedAt === mark.movedAt
      taken = !isThere && isTaken(marks)
      if (taken) return undefined
      isSent = true
      const others = [...marks].filter(([other]) => other !== id)
      return new Map(mark ? [...others, [id, mark]] : others)
    }),
  )
  return written.ok ? { ok: true, taken } : written
}

/** Brings back all snoozed proposals. */
export const clearSnoozes = () =>
  resultOf(updateMarks((marks) => new Map([...marks].filter(([, { st }]) => st !== 'snoozed'))))

export const saveLog = (change: (log: DoneLogState) => DoneLogState) =>
  resultOf(
    store.update('org', SLOT_KEYS.log, (value) => {
      const { log, own, ...rest } = change(parseDoneLog(value, todayIso()))
      const state = {
        ...rest,
        log: withoutDuplicates(log, ({ id, text }) => `${id} ${text}`),
        own: withoutDuplicates(own, ({ id }) => id),
      }
      return serializeDoneLog(trimDoneLog(state, undefined, todayIso()))
    }),
  )

/** Removes duplicates: when a write is repeated, the new entry may already be stored. */
const withoutDuplicates = <Entry>(entries: readonly Entry[], nameOf: (entry: Entry) => string) => [
  ...new Map(entries.map((entry) => [nameOf(entry), entry])).values(),
]

/** Returns all levels as they are after the change. */
export async function saveLevels(
  changes: Partial<AutonomyLevels>,
): Promise<ActionResult<{ levels: AutonomyLevels }>> {
  const written = await resultOf(
    store.update('org', SLOT_KEYS.levels, (value) =>
      toStored({ levels: { ...levelsIn(value), ...changes } }),
    ),
  )
  return written.ok ? { ok: true, levels: levelsIn(written.value) } : written
}

import { serverTime } from '../../core/transport/server-clock.ts'
import { MINUTE } from '../../lib/times.ts'
import { changeOfSteps, objectsOf, sameObjects, type SuggestionChange } from '../engine/change.ts'
import type { RuleId, SuggestionRule } from '../engine/suggestion.ts'
import { isOnDay, todayIso } from './days.ts'
import type { DoneLogEntry, DoneLogState } from './done-log.ts'
import type { SuggestionMark, SuggestionMarks } from './suggestion-marks.ts'

/** Creates a mark that keeps the proposal, because the rule may propose something else later. */
export const markFor = (
  { change, view }: SuggestionRule,
  fields: Pick<SuggestionMark, 'st'> & Partial<SuggestionMark>,
): SuggestionMark => ({ objects: objectsOf(change), view, change, ...fields })

/** Restores the proposal as it was when the mark was made, whatever its rule proposes now. */
export const ruleOfMark = (
  id: RuleId,
  { view, change }: SuggestionMark,
): SuggestionRule | undefined =>
  view && change && { id, view, change, subject: { kind: 'campaign' } }

/** A running change updates its mark at each step. Without an update for this long, it was cut off. */
const RUN_SILENCE_MS = 3 * MINUTE

type Standing = 'running' | 'waiting' | 'done' | 'put away'

/**
 * Returns the state of a proposal. A change that waits for a person has a card number; one that is
 * being made has none.
 */
export function standingOf(mark: SuggestionMark, now = serverTime()): Standing {
  if (mark.st === 'done') return 'done'
  if (mark.st !== 'accepted') return 'put away'
  // Also applies after the last step, until the result is recorded.
  if (mark.number === undefined && !isCutOff(mark, now)) return 'running'
  const ran = executedChange(mark)?.steps.length
  return ran !== undefined && ran === mark.change?.steps.length ? 'done' : 'waiting'
}

/** Whether the window that made a change was closed before it had recorded the result. */
export const isCutOff = ({ st, number, movedAt = '' }: SuggestionMark, now = serverTime()) =>
  st === 'accepted' && number === undefined && !(now - Date.parse(movedAt) < RUN_SILENCE_MS)

/** Whether any change is currently being made. */
export const hasRunningChange = (marks: SuggestionMarks) =>
  [...marks.values()].some((mark) => standingOf(mark) === 'running')

/** Whether the log already contains the change of a mark. */
export const isLogged = (
  log: readonly DoneLogEntry[],
  id: string,
  { movedAt = '', objects }: Pick<SuggestionMark, 'movedAt' | 'objects'>,
) =>
  log.some(
    (entry) =>
      entry.rule === id && (entry.at ?? '') >= movedAt && sameObjects(entry.objects, objects),
  )

/**
 * Whether a mark still covers what its rule proposes now. A waiting change covers it while the rule
 * proposes only what is left to change. A finished one covers it for the rest of its day: if the
 * ads are turned on again, they are proposed again tomorrow.
 */
function holds(mark: SuggestionMark, rule: SuggestionRule | undefined, today: string) {
  const proposed = rule && objectsOf(rule.change)
  const isMeant = sameObjects(mark.objects, proposed)
  switch (standingOf(mark)) {
    case 'running':
      return true
    case 'waiting':
      return proposed?.every((id) => objectsLeft(mark).includes(id)) ?? false
    case 'done':
      return (isMeant || !rule) && isOnDay(mark.doneAt ?? mark.movedAt, today)
    case 'put away':
      return isMeant
  }
}

/** The ids of the objects that a waiting change has not changed yet. */
function objectsLeft(mark: SuggestionMark) {
  const ran = executedChange(mark)
  const done = ran ? objectsOf(ran) : []
  return (mark.objects ?? []).filter((id) => !done.includes(id))
}

/** The marks that still cover what their rules propose now. */
export const activeMarks = (
  marks: SuggestionMarks,
  rules: readonly SuggestionRule[],
  today = todayIso(),
): SuggestionMarks =>
  new Map(
    [...marks].filter(([id, mark]) =>
      holds(
        mark,
        rules.find((rule) => rule.id === id),
        today,
      ),
    ),
  )

/** The rules whose proposals have been dealt with, and so are neither offered nor run again. */
export function takenIds(
  marks: SuggestionMarks,
  { done, log }: Pick<DoneLogState, 'done' | 'log'>,
  rules: readonly SuggestionRule[],
  today = todayIso(),
): ReadonlySet<RuleId> {
  const active = activeMarks(marks, rules, today)
  const isDone = ({ id, change }: SuggestionRule) => {
    const newest = newestEntryOf(log, id)
    return (
      done[id] !== undefined &&
      newest?.undone === false &&
      isOnDay(newest.at, today) &&
      sameObjects(newest.objects, objectsOf(change))
    )
  }
  return new Set(rules.filter((rule) => active.has(rule.id) || isDone(rule)).map(({ id }) => id))
}

/** The id of a step in `executed`: its ticket or, without one, the object that it changes. */
export const unitOf = (
  { taskIds }: Pick<SuggestionMark, 'taskIds'>,
  position: number,
  objectId: string,
) => taskIds?.[position] ?? objectId

/** The part of a change that has run. */
export function executedChange({
  change,
  executed = [],
  taskIds,
}: Pick<SuggestionMark, 'change' | 'executed' | 'taskIds'>): SuggestionChange | undefined {
  return (
    change &&
    changeOfSteps(change, ({ id }, position) =>
      executed.includes(unitOf({ taskIds }, position, id)),
    )
  )
}

export const newestEntryOf = (log: readonly DoneLogEntry[], ruleId: string) =>
  log.find(({ rule }) => rule === ruleId)

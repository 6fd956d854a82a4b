import { standingOf as stepStanding } from '../../campaigns/entry/account-steps.ts'
import { noteSteps } from '../../campaigns/entry/note-steps.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { stepsOf } from '../engine/change.ts'
import { autonomyLevelFor } from '../engine/levels.ts'
import type { RuleId } from '../engine/suggestion.ts'
import type { SuggestionMark } from '../marks/suggestion-marks.ts'
import { executedChange, isCutOff, isNoted, unitOf } from '../marks/taken.ts'
import { nextCardNumber, note } from './carry-out.ts'
import { noteFor } from './notes.ts'
import { levelsNow, saveMark, storedDoneLogNow, storedMarksNow } from './slots.ts'
import { ruleOfMark } from './waiting.ts'

export const hasCutOffs = () => [...storedMarksNow().values()].some((mark) => isCutOff(mark))

/**
 * Writes down what was made before a window closed, so that it is told and can be taken back. The rest
 * of what a person has pressed waits for a press. What Autopilot had begun is thought over again.
 */
export async function settleCutOffs() {
  for (const [id, mark] of storedMarksNow()) {
    // oxlint-disable-next-line no-await-in-loop -- they share the log
    if (isCutOff(mark)) await settle(id, mark)
  }
}

async function settle(id: RuleId, mark: SuggestionMark) {
  // Of two windows only one goes on.
  const claimed = await saveMark(id, { ...mark, movedAt: timeStamp() }, (marks) => {
    const now = marks.get(id)
    return !now || !isCutOff(now)
  })
  if (!claimed.ok || claimed.taken) return

  const rule = ruleOfMark(id, mark)
  const executed = unitsMade(mark)
  const ran = executedChange({ ...mark, executed })
  const isWhole = ran !== undefined && ran.steps.length === rule?.change.steps.length
  const by = mark.by ?? 'you'
  if (rule && ran && !isNoted(storedDoneLogNow().log, id, mark)) {
    const subject = { kind: ran.kind === 'budget' ? 'budget' : 'campaign' } as const
    const words = noteFor(by, autonomyLevelFor(levelsNow(), subject))
    await note({ rule, by, note: words }, ran, !isWhole)
    await noteSteps(stepsOf(ran), { by: mark.by })
  }
  const told = { ...mark, executed, number: nextCardNumber() }
  const isLeft = by === 'you' && (ran ?? mark.taskIds) !== undefined
  if (isWhole) await saveMark(id, { ...told, st: 'done', pending: undefined, doneAt: timeStamp() })
  else await saveMark(id, isLeft ? told : undefined)
}

/** The steps that have run. Of the one that was being sent only the account tells. */
function unitsMade(mark: SuggestionMark) {
  const { change, executed = [] } = mark
  const units = change?.steps.map(({ id }, at) => unitOf(mark, at, id)) ?? []
  const next = units.findIndex((unit) => !executed.includes(unit))
  const sent = change && stepsOf(change)[next]
  const made =
    sent && stepStanding(sent) === 'done' ? [...executed, ...units.slice(next, next + 1)] : executed
  return made.length > 0 ? made : undefined
}

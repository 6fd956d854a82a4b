import { standingOf as stepStanding } from '../../campaigns/entry/account-steps.ts'
import { noteSteps } from '../../campaigns/entry/note-steps.ts'
import { type ActionResult, resultOf } from '../../core/actions/action-result.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { stepsOf } from '../engine/change.ts'
import { autonomyLevelFor } from '../engine/levels.ts'
import type { RuleId } from '../engine/suggestion.ts'
import type { SuggestionMark } from '../marks/suggestion-marks.ts'
import { executedChange, isCutOff, isLogged, ruleOfMark, unitOf } from '../marks/taken.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { nextCardNumber, logChange } from './carry-out.ts'
import { noteFor } from './notes.ts'
import { accountStatus, reloadProposals } from './proposals.ts'
import { levelsNow, readSlotsAnew, saveMark, storedDoneLogNow, storedMarksNow } from './slots.ts'

export const hasCutOffs = () => [...storedMarksNow().values()].some((mark) => isCutOff(mark))

/**
 * Reads the log and the marks before a press changes anything. Changes that were cut off are
 * settled first, because a new change of the same rule would overwrite their marks.
 */
export async function readLogAndMarks(): Promise<ActionResult> {
  const read = await resultOf(readSlotsAnew('log', 'marks'))
  if (!read.ok || !hasCutOffs()) return read
  await reloadProposals()
  if (accountStatus() === 'ready') await settleCutOffs()
  if (!hasCutOffs()) return read
  const error = new Error(SUGGESTIONS_COPY.run.notRead)
  return { ok: false, why: 'refused', message: error.message, error }
}

/**
 * Records what was changed before a window closed, so that it is shown and can be undone. If a
 * person began the change, the rest waits for a press. If Autopilot did, the rest is judged again.
 */
export async function settleCutOffs() {
  for (const [id, mark] of storedMarksNow()) {
    // oxlint-disable-next-line no-await-in-loop -- they share the log
    if (isCutOff(mark)) await settle(id, mark)
  }
}

async function settle(id: RuleId, mark: SuggestionMark) {
  // Claims the mark, so that only one of two windows continues.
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
  const isNew = executed?.some((unit) => !mark.told?.includes(unit))
  if (rule && ran && isNew && !isLogged(storedDoneLogNow().log, id, mark)) {
    const subject = { kind: ran.kind === 'budget' ? 'budget' : 'campaign' } as const
    const words = noteFor(by, autonomyLevelFor(levelsNow(), subject))
    const noted = await logChange({ rule, by, note: words }, ran, !isWhole)
    // The next check tries again.
    if (!noted.ok) return
    await noteSteps(stepsOf(ran), { by })
  }
  const told = { ...mark, executed, number: nextCardNumber() }
  const isLeft = by === 'you' && (ran ?? mark.taskIds) !== undefined
  if (isWhole) await saveMark(id, { ...told, st: 'done', pending: undefined, doneAt: timeStamp() })
  else await saveMark(id, isLeft ? told : undefined)
}

/**
 * The steps that have been made. The last one was being sent when the window closed, so only the
 * account shows whether it was made.
 */
function unitsMade({ change, taskIds, executed = [] }: SuggestionMark) {
  const last = executed.at(-1)
  const sent = change && stepsOf(change).find(({ id }, at) => unitOf({ taskIds }, at, id) === last)
  const made = sent && stepStanding(sent) === 'done' ? executed : executed.slice(0, -1)
  return made.length > 0 ? made : undefined
}

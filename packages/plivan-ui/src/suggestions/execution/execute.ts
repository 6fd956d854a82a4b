import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { autonomyLevelFor } from '../engine/levels.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import type { DoneBy } from '../marks/done-log.ts'
import type { SuggestionMarks } from '../marks/suggestion-marks.ts'
import { hasRunningChange, takenIds } from '../marks/taken.ts'
import { carryOut, doneWords, partlyDone } from './carry-out.ts'
import { noteFor } from './notes.ts'
import { levelsNow, storedDoneLogNow, storedMarksNow } from './slots.ts'

/** Makes the change of a proposal, unless another member or window has already dealt with it. */
export async function execute(rule: SuggestionRule, by: DoneBy): Promise<ActionResult> {
  const isTaken = (marks: SuggestionMarks) =>
    // Autopilot waits while another change is being made, because it has not seen the result.
    (by === 'auto' && hasRunningChange(marks)) ||
    takenIds(marks, storedDoneLogNow(), [rule]).has(rule.id)
  if (isTaken(storedMarksNow())) return NOTHING
  const note = noteFor(by, autonomyLevelFor(levelsNow(), rule.subject))
  const outcome = await carryOut({ rule, by, note, isTaken })
  return outcome.refusal
    ? partlyDone(outcome, rule)
    : { ok: true, message: doneWords(outcome, rule) }
}

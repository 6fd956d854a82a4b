import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import type { RuleId, SuggestionRule } from '../engine/suggestion.ts'
import { type DailyItem, dailyItemOf } from '../marks/daily-item.ts'
import type { SuggestionMark } from '../marks/suggestion-marks.ts'
import { executedChange, ruleOfMark, standingOf } from '../marks/taken.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { carryOut, doneWords, partlyDone } from './carry-out.ts'
import { readLogAndMarks } from './cut-off.ts'
import { ticketsFor } from './file-tickets.ts'
import { noteFor } from './notes.ts'
import { receiptContext } from './proposals.ts'
import { runAdTicket } from './run-ad-ticket.ts'
import { saveMark, storedMarksNow } from './slots.ts'

/** The card of a change that is running or waits for a press. */
export function waitingItem(id: RuleId, mark: SuggestionMark): DailyItem | undefined {
  const rule = ruleOfMark(id, mark)
  if (!rule) return undefined
  const item = dailyItemOf(rule, receiptContext())
  if (standingOf(mark) === 'running') return item
  const ran = executedChange(mark)?.steps.map(({ name }) => name) ?? []
  const all = rule.change.steps.length
  return {
    ...item,
    waits: SUGGESTIONS_COPY.waits(ran, all),
    cta: ran.length === 0 ? item.cta : SUGGESTIONS_COPY.finish(all - ran.length),
  }
}

/** Makes the rest of a waiting change. */
export async function runWaiting(id: RuleId): Promise<ActionResult<{ rule: SuggestionRule }>> {
  const read = await readLogAndMarks()
  if (!read.ok) return read
  const waiting = storedMarksNow().get(id)
  const rule = waiting && ruleOfMark(id, waiting)
  if (!rule || standingOf(waiting) !== 'waiting') return NOTHING
  const taskIds = await allTickets(rule, waiting)
  if (!taskIds.ok) return taskIds
  const outcome = await carryOut({
    rule,
    by: 'you',
    note: noteFor('you', 'suggest'),
    waiting,
    taskIds: taskIds.ids,
    runTicket: runAdTicket,
    isTaken(marks) {
      const now = marks.get(id)
      return !now || standingOf(now) !== 'waiting'
    },
  })
  if (outcome.refusal) return partlyDone(outcome, rule)
  return { ok: true, rule, message: doneWords(outcome, rule) }
}

/** Files the tickets that are missing because an earlier filing was interrupted. */
async function allTickets(
  rule: SuggestionRule,
  waiting: SuggestionMark,
): Promise<ActionResult<{ ids: readonly string[] | undefined }>> {
  const { taskIds } = waiting
  if (!taskIds || taskIds.length === rule.change.steps.length) return { ok: true, ids: taskIds }
  const { tickets = [], refusal } = await ticketsFor(rule, taskIds.length)
  const ids = [...taskIds, ...tickets.map(({ id }) => id)]
  if (!refusal) return { ok: true, ids }
  await saveMark(rule.id, { ...waiting, taskIds: ids })
  return refusal
}

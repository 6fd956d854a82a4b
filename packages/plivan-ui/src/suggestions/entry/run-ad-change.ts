import type { AdChange } from '@plivan/contract/records/ad-change.ts'
import { type AccountStep, placeOf } from '../../campaigns/entry/account-steps.ts'
import { noteSteps } from '../../campaigns/entry/note-steps.ts'
import { keepOwnSteps } from '../../campaigns/entry/own-steps.ts'
import { type ActionResult, resultOf } from '../../core/actions/action-result.ts'
import { reloadProposals } from '../execution/proposals.ts'
import { runAdTicket } from '../execution/run-ad-ticket.ts'
import { readSlotsAnew, storedMarksNow } from '../execution/slots.ts'
import { ruleOfMark, standingOf } from '../marks/taken.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { suggestions } from './suggestions.ts'

/**
 * Makes the change that a chat carries. If the change belongs to a waiting pick, the whole pick is
 * carried out, so that the board shows it and can undo it.
 */
export async function runAdChange(ticketId: string, change: AdChange): Promise<ActionResult> {
  const read = await resultOf(readSlotsAnew('marks'))
  if (!read.ok) return read
  const pick = [...storedMarksNow()].find(
    ([id, mark]) =>
      mark.taskIds?.includes(ticketId) &&
      standingOf(mark) === 'waiting' &&
      // Without a stored change, only the ticket can be run.
      ruleOfMark(id, mark) !== undefined,
  )
  if (pick) return suggestions().runPending(pick[0])
  // The change does not record the account's earlier state, so there is nothing to compare the
  // account with.
  const result = await runAdTicket(ticketId)
  if (result.ok) {
    const made = stepsOf(change)
    keepOwnSteps(made)
    await noteSteps(made)
  }
  await reloadProposals()
  return result.ok ? { ok: true, message: SUGGESTIONS_COPY.chat.done } : result
}

/** Translates the change into steps that Campaigns can remember. */
function stepsOf({ action, adId, adsetId, campaignId, dailyBudget }: AdChange): AccountStep[] {
  const place = placeOf(adId ?? adsetId ?? campaignId ?? '')
  if (!place) return []
  const { id, name } = place
  if (action === 'pause') return [{ kind: 'status', id, name, from: 'active', to: 'paused' }]
  if (action === 'resume') return [{ kind: 'status', id, name, from: 'paused', to: 'active' }]
  const from = place.dailyBudget ?? 0
  return dailyBudget === undefined ? [] : [{ kind: 'budget', id, name, from, to: dailyBudget }]
}

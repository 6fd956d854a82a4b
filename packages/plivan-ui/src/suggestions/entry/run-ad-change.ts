import { type ActionResult, resultOf } from '../../core/actions/action-result.ts'
import { reloadProposals } from '../execution/proposals.ts'
import { runAdTicket } from '../execution/run-ad-ticket.ts'
import { readSlotsAnew, storedMarksNow } from '../execution/slots.ts'
import { standingOf } from '../marks/taken.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { suggestions } from './suggestions.ts'

/**
 * Makes the change that a chat carries. When it belongs to a pick that still waits, the whole pick
 * is done, so that the board and its undo know of it.
 */
export async function runAdChange(ticketId: string): Promise<ActionResult> {
  const read = await resultOf(readSlotsAnew('marks'))
  if (!read.ok) return read
  const pick = [...storedMarksNow()].find(
    ([, mark]) => mark.taskIds?.includes(ticketId) && standingOf(mark) === 'waiting',
  )
  if (pick) return suggestions().runPending(pick[0])
  const result = await runAdTicket(ticketId)
  await reloadProposals()
  return result.ok ? { ok: true, message: SUGGESTIONS_COPY.chat.done } : result
}

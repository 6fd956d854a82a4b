import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { type ActionResult, resultOf } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'

/** Runs a ticket that carries a change of an ad. */
export async function runAdTicket(ticketId: string): Promise<ActionResult> {
  const { loadTicket, setSnapshot } = usePlivan.getState()
  const answer = await resultOf(api.tickets.execute(ticketId))
  if (answer.ok) {
    setSnapshot(answer.value)
    return outcomeOf(answer.value)
  }
  if (answer.why !== 'unknown') return answer
  // Without an answer the ticket itself tells whether it has run.
  const snapshot = await loadTicket(ticketId)
  const hasRun = snapshot && snapshot.ticket.execution.status !== 'idle'
  return hasRun ? outcomeOf(snapshot) : answer
}

/** Its run tells whether Meta took the change. */
function outcomeOf({ ticket }: TicketSnapshot): ActionResult {
  const { status, error } = ticket.execution
  if (status !== 'failed' && status !== 'cancelled') return { ok: true }
  const message = error || SUGGESTIONS_COPY.run.notMade
  return { ok: false, why: 'refused', message, error: new Error(message) }
}

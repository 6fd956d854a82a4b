import { atMetaLimit, EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { Ticket, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { type ActionResult, resultOf } from '../../core/actions/action-result.ts'
import { startTimer } from '../../core/analytics/timer.ts'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { untilSignOut } from '../../core/until-sign-out.ts'
import { pause } from '../../lib/pause.ts'
import { MINUTE } from '../../lib/times.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'

const COPY = SUGGESTIONS_COPY.run

const RUN_POLL_MS = 1000
const RUN_WAIT_MS = MINUTE

/** Runs a ticket that carries an ad change, and waits until Meta has accepted it. */
export async function runAdTicket(ticketId: string): Promise<ActionResult> {
  const { tickets, snapshots, loadTicket, setSnapshot } = usePlivan.getState()
  const { get, execute } = api.tickets
  const read = () => loadTicket(ticketId).catch(() => null)
  // The board does not show the tickets of colleagues.
  const held = snapshots[ticketId]?.ticket ?? tickets[ticketId] ?? (await read())?.ticket
  // An earlier press may have started the run.
  const isBegun = held && (held.execution.status === 'done' || isUnderWay(held))
  const answer = await resultOf(isBegun ? get(ticketId) : execute(ticketId))
  if (answer.ok) setSnapshot(answer.value)
  else if (answer.why !== 'unknown') return answer

  // Without an answer, the ticket has to be read to see whether it has run.
  let run = answer.ok ? answer.value : await read()
  if (!answer.ok && run?.ticket.execution.status === 'idle') return answer
  const elapsed = startTimer()
  while (run && isUnderWay(run.ticket) && elapsed() < RUN_WAIT_MS) {
    const later = await resultOf(untilSignOut(pause(RUN_POLL_MS).then(read)))
    if (!later.ok) return later
    run = later.value ?? run
  }
  return run ? outcomeOf(run) : answer
}

/** Whether the run continues without another press. At Meta's limit, it does not. */
const isUnderWay = ({ execution }: Pick<Ticket, 'execution'>) =>
  EXECUTION_IN_FLIGHT.includes(execution.status) && !atMetaLimit(execution)

/** Reads from the ticket's run whether Meta accepted the change. */
function outcomeOf({ ticket }: TicketSnapshot): ActionResult {
  const { status, error } = ticket.execution
  if (EXECUTION_IN_FLIGHT.includes(status)) {
    return { ok: false, why: 'unknown', message: COPY.notYet, error: new Error(COPY.notYet) }
  }
  if (status !== 'failed' && status !== 'cancelled') return { ok: true }
  const message = error || COPY.notMade
  return { ok: false, why: 'refused', message, error: new Error(message) }
}

import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { api } from '../../../core/api/api.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { latestRequest } from '../../../core/store/ticket-needs.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { PLANNING } from '../../../work/constants.ts'
import { taskEvents } from '../../../work/reading/chat-events.ts'
import type { ThreadDesk } from './thread-desk.ts'

/**
 * Stops the planning, or a run that waits for an answer. Returns whether the server has accepted
 * this.
 */
export async function stopAsking({ ticketId, state }: ThreadDesk) {
  const { snapshots, updateSnapshot, setSnapshot } = usePlivan.getState()
  const before = snapshots[ticketId]
  if (!before || state.getState().aborting) return false
  const report = taskEvents(ticketId)
  const was = {
    analysis_state: latestRequest(before.requests)?.analysisState,
    execution_status: before.ticket.execution.status,
  }
  updateSnapshot(ticketId, markStopped)
  state.setState({ aborting: true })
  try {
    setSnapshot(await api.tickets.abort(ticketId))
    report('task_aborted', { ...was, success: true })
    return true
  } catch (error) {
    updateSnapshot(ticketId, (now) => unmark(now, before))
    showFailure(error, 'ticket_abort')
    report('task_aborted', { ...was, success: false })
    return false
  } finally {
    state.setState({ aborting: false })
  }
}

const markStopped = (snapshot: TicketSnapshot): TicketSnapshot => ({
  ...snapshot,
  ticket: withRunStatus(snapshot, 'waiting_input', 'cancelled'),
  requests: snapshot.requests.map((request) =>
    isStopped(request.analysisState) ? { ...request, analysisState: 'cancelled' } : request,
  ),
})

const isStopped = (state: TicketSnapshot['requests'][number]['analysisState']) =>
  state === 'waiting_input' || PLANNING.includes(state)

/** Reverts only the changes of `markStopped`, because events may have changed the rest since. */
function unmark(now: TicketSnapshot, before: TicketSnapshot): TicketSnapshot {
  const wasWaiting = before.ticket.execution.status === 'waiting_input'
  return {
    ...now,
    ticket: wasWaiting ? withRunStatus(now, 'cancelled', 'waiting_input') : now.ticket,
    requests: now.requests.map((request) => {
      const held = before.requests.find(({ id }) => id === request.id)
      const isMarked =
        request.analysisState === 'cancelled' && held && isStopped(held.analysisState)
      return isMarked ? { ...request, analysisState: held.analysisState } : request
    }),
  }
}

type RunStatus = TicketSnapshot['ticket']['execution']['status']

function withRunStatus({ ticket }: TicketSnapshot, from: RunStatus, status: RunStatus) {
  const { execution } = ticket
  return execution.status === from ? { ...ticket, execution: { ...execution, status } } : ticket
}

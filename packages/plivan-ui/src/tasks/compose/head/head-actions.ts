import { isJobTicket, type Ticket, type TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { createOneAtATime } from '../../../core/actions/one-at-a-time.ts'
import { api } from '../../../core/api/api.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { showFailure } from '../../../work/answers/show-result.ts'
import { taskEvents } from '../../../work/reading/chat-events.ts'
import { parentOf } from '../../../work/reading/parent-of.ts'
import { HEAD_COPY } from './head-copy.ts'

/** Allows one action at a time for each chat. */
export const { run: runInHead, useIsRunning: useHeadBusy } = createOneAtATime()

export const pauseChat = ({ id, execution }: Ticket) =>
  stopWork(id, () => api.tickets.pause(id), 'pause', {
    execution_status: execution.status,
  })

export const dequeueChat = ({ id, execution }: Ticket) =>
  stopWork(id, () => api.tickets.dequeue(id), 'dequeue', {
    queue_reason: execution.queueReason,
    queue_position: execution.queuePosition,
  })

async function stopWork(
  ticketId: string,
  request: () => Promise<TicketSnapshot>,
  action: 'pause' | 'dequeue',
  facts: Record<string, string | number | null | undefined>,
) {
  const report = taskEvents(ticketId)
  const tell = (success: boolean) => report(`task_${action}d`, { from: 'head', ...facts, success })
  try {
    usePlivan.getState().setSnapshot(await request())
    tell(true)
  } catch (error) {
    showFailure(error, `ticket_${action}`)
    tell(false)
  }
}

/** Deletes a chat and its jobs. Returns whether that worked. */
export async function deleteChat(ticket: Ticket) {
  try {
    await api.tickets.remove(ticket.id)
  } catch (error) {
    showFailure(error, 'ticket_delete')
    return false
  }
  const { tickets, removeTicket } = usePlivan.getState()
  const jobs = Object.values(tickets).filter(
    (card) => isJobTicket(card) && parentOf(card, tickets)?.id === ticket.id,
  )
  for (const { id } of [...jobs, ticket]) removeTicket(id)
  toast.success(HEAD_COPY.deleted(ticket.number))
  return true
}

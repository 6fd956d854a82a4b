import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import { api } from '../../core/api/api.ts'
import { sendPaid } from './send-paid.ts'

/**
 * Runs a ticket's plan, or resumes a run that stopped. If the credits have been spent elsewhere,
 * the chat says what is missing.
 */
export async function startRun(ticketId: string): Promise<'accepted' | 'short_of_credits'> {
  const { ticket } = await sendPaid(
    ticketId,
    () => api.tickets.execute(ticketId),
    ({ ticket: now }) => EXECUTION_IN_FLIGHT.includes(now.execution.status),
  )
  return ticket.execution.failureCode === 'not_enough_credits' ? 'short_of_credits' : 'accepted'
}

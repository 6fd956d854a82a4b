import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import { api } from '../../core/api/api.ts'
import { sendPaid } from './send-paid.ts'

/** Runs a ticket's plan, or goes on with a run that stopped. */
export const startRun = (ticketId: string) =>
  sendPaid(
    ticketId,
    () => api.tickets.execute(ticketId),
    ({ ticket }) => EXECUTION_IN_FLIGHT.includes(ticket.execution.status),
  )

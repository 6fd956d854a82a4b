import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { ThreadSource } from '../../parts/thread-slots.ts'
import { presentRound } from '../shown-results.ts'
import { jobEntries } from './job-entry.ts'
import { madeItems } from './job-media.ts'

/**
 * Whether a round of jobs is summed up: once it has ended, also while something of it is made again.
 * A job that made no pictures or videos is told of earlier, since nothing else shows its result.
 */
export function tellsOutcome({ snapshot, rows, jobs }: ThreadSource) {
  const { status } = snapshot.ticket.execution
  if (!EXECUTION_IN_FLIGHT.includes(status)) return status !== 'idle'
  return (
    hasEndedBefore(snapshot) ||
    jobEntries(rows, jobs, null).some(
      ({ ticket, cards }) => cards.length > 0 && madeItems(ticket).length === 0,
    )
  )
}

const hasEndedBefore = (chat: TicketSnapshot) =>
  chat.results.some(({ revision }) => revision === presentRound(chat))

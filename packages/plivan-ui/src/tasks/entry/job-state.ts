import { atMetaLimit } from '@plivan/contract/records/execution.ts'
import { planningAtMetaLimit } from '@plivan/contract/records/request.ts'
import { isJobTicket, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import { HOUR } from '../../lib/times.ts'
import { taskPhase } from './task-phase.ts'
import { isFromChat } from './ticket-source.ts'

/** How the generating panel counts a piece of work. */
export type JobState = 'generating' | 'toAnswer' | 'ready' | 'failed'

/** How long finished work stays in the panel. */
const READY_WINDOW_MS = HOUR / 2
/** At these stops the operator looks at results; at the others they say how to go on. */
const RESULT_GATES: readonly (string | null)[] = ['images', 'video']

/** What the service does with a ticket, or null when the generating panel shows nothing for it. */
export function jobState(ticket: TicketSummary, now: number): JobState | null {
  // The chat speaks for its jobs.
  if (ticket.archivedAt !== null || isJobTicket(ticket)) return null
  const state = stateOf(ticket)
  const { dismissedAt, finishedAt, status } = ticket.execution
  if (state === 'failed' && dismissedAt !== undefined) return dismissedAt === null ? state : null
  const isOver = state === 'failed' || (state === 'ready' && status !== 'waiting_review')
  return isOver && now - Date.parse(finishedAt ?? ticket.updatedAt) > READY_WINDOW_MS ? null : state
}

function stateOf(ticket: TicketSummary): JobState | null {
  const { execution, latestRequest } = ticket
  const phase = taskPhase(ticket)
  switch (phase) {
    case 'planning':
      return ticket.planReady || latestRequest?.analysisState === 'analysing' || makesAds(ticket)
        ? 'generating'
        : null
    case 'queued':
      return atMetaLimit(execution) || planningAtMetaLimit(latestRequest)
        ? 'toAnswer'
        : 'generating'
    case 'drawing':
    case 'making':
      return 'generating'
    case 'needs-answer':
      return 'toAnswer'
    case 'plan-ready':
      return isFromChat(ticket) && ticket.planApprovedAt == null ? 'toAnswer' : null
    case 'waiting':
      return RESULT_GATES.includes(execution.gate) ? 'ready' : 'toAnswer'
    case 'done':
    case 'partial':
      return makesAds(ticket) ? 'ready' : null
    case 'failed':
      return makesAds(ticket) ? 'failed' : null
    case 'stopped':
    case 'todo':
      return null
  }
}

/** A chat may also ask for figures, of which nothing is left to look at. */
const makesAds = ({ params, variants }: TicketSummary) =>
  params.media === 'video' || params.media === 'image' || variants.length > 0

import {
  doneWithIssues,
  EXECUTION_IN_FLIGHT,
  type TicketExecution,
} from '@plivan/contract/records/execution.ts'
import type { Ticket, TicketJob, TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { readTicket } from './ticket-reading.ts'

/** The state of one job of a chat. */
export type JobState =
  | 'executing'
  | 'pending'
  | 'review'
  /** The job waits for something that only the operator can fix. */
  | 'attention'
  | 'input'
  | 'done'
  | 'failed'
  | 'paused'
  /** The round ended without the job. */
  | 'missing'
  | 'starting'

export interface JobRow {
  job: TicketJob
  /** Null until the board holds the job's card. */
  ticket: TicketSummary | null
  state: JobState
}

/** The part of a chat that the states of its jobs depend on. */
interface JobsParent {
  execution: Pick<TicketExecution, 'status' | 'partial'>
}

/** The jobs of a chat's latest round, in order. */
export function jobRows(
  parent: Ticket,
  tickets: AccountData['tickets'],
  snapshots: AccountData['snapshots'],
): JobRow[] {
  if (parent.jobs.length === 0) return []
  const cards = new Map(Object.values(tickets).map((ticket) => [ticket.remoteId, ticket]))
  return inOrder(parent.jobs).map((job) => {
    const ticket = cards.get(job.remoteId) ?? null
    const snapshot = ticket && snapshots[ticket.id]
    return { job, ticket, state: jobState(ticket, parent, snapshot?.ticket ?? null) }
  })
}

const inOrder = (jobs: readonly TicketJob[]) => jobs.toSorted((a, b) => a.index - b.index)

/**
 * `whole` is the job's full ticket, if a page has loaded it. Its results are more detailed than the
 * card.
 */
function jobState(
  ticket: TicketSummary | null,
  parent: JobsParent | null,
  whole: Ticket | null,
): JobState {
  if (!ticket) {
    const isOver = parent !== null && !EXECUTION_IN_FLIGHT.includes(parent.execution.status)
    return isOver ? 'missing' : 'starting'
  }
  const { stage } = readTicket(ticket)
  switch (stage) {
    case 'question':
      return 'input'
    case 'review':
      return stateAtGate(whole)
    case 'metaLimit':
      return 'attention'
    case 'running':
      return 'executing'
    case 'queued':
      return 'pending'
    case 'partial':
      return 'done'
    case 'planningFailed':
      return 'failed'
    case 'done':
    case 'failed':
    case 'paused':
      return stage
    case 'plan':
    case 'planning':
    case 'planningWaits':
    case 'approved':
    case 'stopped':
    case 'todo':
      return isListedFailed(ticket, parent) ? 'failed' : 'starting'
  }
}

function stateAtGate(whole: Ticket | null): JobState {
  if (whole?.execution.status !== 'waiting_review') return 'review'
  const waiting = whole.variants.filter(({ step }) => step === whole.execution.gate)
  if (waiting.some(({ status }) => status === 'pending')) return 'review'
  return waiting.some(({ status }) => status === 'failed') ? 'attention' : 'executing'
}

/** Whether the round ended without the job. */
const isListedFailed = ({ remoteId }: TicketSummary, parent: JobsParent | null) =>
  parent !== null &&
  doneWithIssues(parent.execution) &&
  (parent.execution.partial?.failed.some((job) => job.remoteId === remoteId) ?? false)

import {
  EXECUTION_IN_FLIGHT,
  type QueueReason,
  type TicketExecution,
} from '@plivan/contract/records/execution.ts'
import { hasJobs, isJobTicket, type TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { latestRequest, needsInput } from '../../../core/store/ticket-needs.ts'
import { EXECUTION_BUSY, PLANNING } from '../../../work/constants.ts'
import { pendingQuestion } from '../../../work/questions/pending-question.ts'
import { gatePending } from '../../../work/results/to-review.ts'
import {
  gateHoldsFailed,
  hasReviewablePending,
  heldJobIds,
  reviewableTickets,
  type RoundJob,
} from '../jobs/round-jobs.ts'
import { isLocalMessage } from '../messages/message-kinds.ts'

/** Why the operator cannot write in a chat now. */
export type LockReason =
  | 'planning'
  /** The chat's jobs are waiting for answers or reviews. */
  | 'jobs'
  | 'working'
  | 'review'
  | 'planner'
  | 'meta'
  | 'metaLimit'
  | 'queued'
  | 'waiting'
  /** The chat is a job, which accepts messages only as answers to its questions. */
  | 'job'

type Planned = Pick<TicketSnapshot, 'requests'>

/** Whether the planner is working on the latest request. */
export function isPreparingPlan({ requests }: Planned) {
  const request = latestRequest(requests)
  return request !== null && PLANNING.includes(request.analysisState)
}

/** Whether the plan is being redone because the operator changed the request. */
export function isUpdatingPlan(snapshot: Pick<TicketSnapshot, 'requests' | 'messages'>) {
  const { requests, messages } = snapshot
  const before = requests.toSorted((a, b) => a.revision - b.revision).at(-2)
  const isChanging = messages.some((message) => isLocalMessage(message) && message.answer === null)
  return isPreparingPlan(snapshot) && (isChanging || before?.analysisState === 'superseded')
}

export function lockReason(
  snapshot: TicketSnapshot,
  jobs: readonly RoundJob[] = [],
): LockReason | null {
  const { ticket, requests } = snapshot
  const { execution } = ticket
  const { status } = execution
  const isWaiting = needsInput({ requests, execution })
  const question = pendingQuestion(snapshot)

  if (isPreparingPlan(snapshot) && EXECUTION_IN_FLIGHT.includes(status)) return 'planning'
  if (hasJobs(ticket)) {
    if (status === 'waiting_input') return 'jobs'
    if (status === 'waiting_review') return jobsReviewLock(jobs)
  }
  if (EXECUTION_BUSY.includes(status)) return busyLock(execution)
  if (isWaiting && !question) return 'waiting'
  if (isJobTicket(ticket) && !question) return 'job'
  return status === 'waiting_review' && gatePending(ticket).length === 0 ? 'review' : null
}

function jobsReviewLock(jobs: readonly RoundJob[]): LockReason | null {
  if (hasReviewablePending(jobs)) return null
  if (heldJobIds(jobs).size > 0) return 'working'
  return reviewableTickets(jobs).some(gateHoldsFailed) ? 'review' : 'jobs'
}

const QUEUE_LOCKS: Partial<Record<QueueReason, LockReason>> = {
  planner_unavailable: 'planner',
  meta_unavailable: 'meta',
  meta_limit: 'metaLimit',
}

const busyLock = ({ status, queueReason }: TicketExecution): LockReason =>
  status === 'pending_capacity'
    ? ((queueReason && QUEUE_LOCKS[queueReason]) ?? 'queued')
    : 'working'

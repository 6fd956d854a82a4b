import {
  atMetaLimit,
  doneWithIssues,
  type TicketExecution,
} from '@plivan/contract/records/execution.ts'
import { planningAtMetaLimit, planningWaitsForMeta } from '@plivan/contract/records/request.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { serverTime } from '../../core/transport/server-clock.ts'
import { memoizeEach } from '../../lib/memoize-each.ts'
import { MINUTE } from '../../lib/times.ts'
import { PLANNING } from '../constants.ts'
import { roundApproved, type TaskRecord, type TaskRecords } from '../record/task-record.ts'

/**
 * The stage of a chat or job. Everything that the application says about its state is derived from
 * this.
 */
export type Stage =
  // The operator has to act before the work continues.
  | 'question'
  | 'review'
  | 'metaLimit'
  | 'plan'
  /** Done, but a part of it failed. */
  | 'partial'
  // The service is working on it.
  | 'running'
  | 'queued'
  | 'planning'
  /** The planning waits for Meta. */
  | 'planningWaits'
  // Nothing is in progress.
  /** Its plan is approved but has not run yet. */
  | 'approved'
  | 'failed'
  | 'planningFailed'
  /** The run was stopped. */
  | 'paused'
  /** The planning was stopped. */
  | 'stopped'
  | 'done'
  | 'todo'

type TicketNeed = 'question' | 'review' | 'meta' | 'partial' | 'plan'
type Tone = 'amber' | 'blue' | 'red' | 'green' | 'neutral'

export interface TicketReading {
  stage: Stage
  /** Why it waits for the operator, or null when it does not. */
  need: TicketNeed | null
  tone: Tone
}

const NEEDS: Partial<Record<Stage, TicketNeed>> = {
  question: 'question',
  review: 'review',
  metaLimit: 'meta',
  partial: 'partial',
  plan: 'plan',
}

const TONES: Record<Stage, Tone> = {
  question: 'amber',
  review: 'amber',
  metaLimit: 'amber',
  plan: 'amber',
  partial: 'amber',
  running: 'blue',
  queued: 'blue',
  planning: 'blue',
  planningWaits: 'blue',
  approved: 'neutral',
  failed: 'red',
  planningFailed: 'red',
  paused: 'neutral',
  stopped: 'neutral',
  done: 'green',
  todo: 'neutral',
}

/** `record` may hold an approval that has not reached the server yet. */
export const readTicket = (ticket: TicketSummary, record?: TaskRecord) =>
  readingOf(ticket, roundApproved(ticket, record), isStarting(ticket))

const readingOf = memoizeEach(
  (ticket: TicketSummary, isApproved: boolean, starts: boolean): TicketReading => {
    const stage = stageOf(ticket, isApproved, starts)
    const need = ticket.archivedAt === null ? (NEEDS[stage] ?? null) : null
    return { stage, need, tone: TONES[stage] }
  },
)

/**
 * Questions, reviews and Meta's limit come first, then work in progress, then an open plan, then
 * finished work.
 */
function stageOf(ticket: TicketSummary, isApproved: boolean, starts: boolean): Stage {
  const { execution, latestRequest: request } = ticket
  const { status } = execution
  if (ticket.needsInput || status === 'waiting_input') return 'question'
  if (status === 'waiting_review') return 'review'
  if (atMetaLimit(execution) || planningAtMetaLimit(request)) return 'metaLimit'
  if (status === 'pending_capacity') return 'queued'
  if (status === 'queued' || status === 'running') return 'running'
  if (planningWaitsForMeta(request)) return 'planningWaits'
  if (request && PLANNING.includes(request.analysisState)) return 'planning'
  // A plan that was made after a run takes precedence over the result of that run.
  if (hasOpenPlan(ticket)) {
    if (isApproved) return 'approved'
    return starts ? 'planning' : 'plan'
  }
  return status === 'idle' ? planningEnd(ticket, starts) : runEnd(status, execution)
}

/**
 * Whether a plan waits to be run. When its start has failed, for example for lack of credits, the
 * failure is shown instead, although the server still calls the plan ready.
 */
function hasOpenPlan({
  planReady,
  latestRequest,
  execution: { status, finishedAt },
}: TicketSummary) {
  // Equal times count too: a request can fail at the very moment it is created.
  const hasFailed =
    status === 'failed' &&
    Date.parse(finishedAt ?? '') >= Date.parse(latestRequest?.createdAt ?? '')
  return planReady && !hasFailed
}

/** Whether the first plan of the ticket runs without an approval. */
export const startsByItself = ({ autoExecute, execution: { status, attempts } }: TicketSummary) =>
  autoExecute && status === 'idle' && attempts === 0

/**
 * A plan that needs no approval starts immediately. If it has not started after this time, the
 * operator has to start it.
 */
const START_MS = 5 * MINUTE

const isStarting = (ticket: TicketSummary) =>
  startsByItself(ticket) && serverTime() - Date.parse(ticket.updatedAt) < START_MS

function runEnd(status: 'failed' | 'cancelled' | 'done', execution: TicketExecution): Stage {
  if (status === 'failed') return 'failed'
  if (status === 'cancelled') return 'paused'
  return doneWithIssues(execution) ? 'partial' : 'done'
}

function planningEnd(ticket: TicketSummary, starts: boolean): Stage {
  const analysis = ticket.latestRequest?.analysisState
  if (analysis === 'failed' || analysis === 'uncertain') return 'planningFailed'
  if (analysis === 'cancelled') return 'stopped'
  if (ticket.column === 'done') return 'done'
  return analysis && starts ? 'planning' : 'todo'
}

export const ticketNeed = (ticket: TicketSummary, records: TaskRecords = {}) =>
  readTicket(ticket, records[ticket.id]).need

export const ticketNeedsYou = (ticket: TicketSummary, records?: TaskRecords) =>
  ticketNeed(ticket, records) !== null

/** The colour of a chat's status. */
export const cardTone = (ticket: TicketSummary, records: TaskRecords = {}) =>
  readTicket(ticket, records[ticket.id]).tone

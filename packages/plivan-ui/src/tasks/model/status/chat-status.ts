import { atMetaLimit, doneWithIssues } from '@plivan/contract/records/execution.ts'
import { planningAtMetaLimit, planningWaitsForMeta } from '@plivan/contract/records/request.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { TaskGlyphKind } from '../../../kit/progress/progress-task-glyph.tsx'
import { failureText } from '../../entry/failure-text.ts'
import { hasOpenPlan } from '../../entry/open-plan.ts'
import { ticketNeedsYou } from '../../entry/ticket-needs-you.ts'
import { KEYFRAME_STEP, PLANNING } from '../constants.ts'
import { resultCards } from '../results/result-cards.ts'
import { makingProgress, renderCounts } from '../runs/making-counts.ts'
import { videosDoneText } from '../runs/video-overview.ts'
import { TASK_STATUS_COPY as COPY } from './status-copy.ts'
import { roundApproved, type TaskRecords } from './task-record.ts'

export type TaskState =
  | 'archived'
  | 'metaLimit'
  | 'queued'
  | 'planning'
  | 'question'
  | 'plan'
  | 'approved'
  | 'running'
  | 'frames'
  | 'review'
  | 'failed'
  | 'paused'
  | 'partial'
  | 'done'
  | 'stopped'
  | 'todo'

/** The status of a chat, as a text and a glyph. */
export interface TaskStatus {
  state: TaskState
  glyph: TaskGlyphKind
  text: string
  /** From 0 to 1, how full the glyph of a running chat is drawn. Null for other chats. */
  fraction: number | null
}

/** The status of a chat in the chat list. */
export function chatStatus(
  ticket: TicketSummary,
  records: TaskRecords = {},
  savedToData = records[ticket.id]?.savedToData ?? false,
): TaskStatus & { need: boolean } {
  const approved = roundApproved(ticket, records[ticket.id])
  const status = statusOfCard(ticket, { approved, savedToData, waiting: COPY.waitingForSlot })
  return { ...status, need: ticketNeedsYou(ticket, records) }
}

interface Known {
  /** The operator approved the plan of the present round. */
  approved: boolean
  savedToData: boolean
  /** The text for a run that waits for its turn. */
  waiting: string
}

/** Used for the chat list and for the opened chat, so that both show the same status. */
export function statusOfCard(ticket: TicketSummary, known: Known): TaskStatus {
  const { execution, latestRequest: request } = ticket
  if (ticket.archivedAt !== null) return still('archived', 'paused', COPY.archived)
  if (planningAtMetaLimit(request)) return still('metaLimit', 'need', COPY.metaLimit)
  if (planningWaitsForMeta(request)) return still('queued', 'todo', COPY.waitingForMeta)
  if (request && PLANNING.includes(request.analysisState)) {
    return { state: 'planning', glyph: 'run', text: COPY.planning, fraction: 0.2 }
  }
  if (ticket.needsInput) return still('question', 'need', COPY.answer)
  // A plan that was made after a run matters more than the result of that run.
  if (hasOpenPlan(ticket)) {
    return known.approved
      ? still('approved', 'todo', COPY.readyToRun)
      : still('plan', 'need', COPY.approvePlan)
  }
  switch (execution.status) {
    case 'queued':
    case 'running':
      return runningStatus(ticket)
    case 'pending_capacity':
      return atMetaLimit(execution)
        ? still('metaLimit', 'need', COPY.metaLimit)
        : still('queued', 'todo', known.waiting)
    case 'waiting_review':
      return execution.gate === KEYFRAME_STEP
        ? still('frames', 'need', COPY.approveFrames)
        : still('review', 'need', COPY.readyToReview)
    case 'failed':
      return still('failed', 'failed', failureText(execution))
    case 'cancelled':
      return still('paused', 'paused', COPY.paused)
    case 'done':
      return doneStatus(ticket, known)
    case 'idle':
    case 'waiting_input':
      return planningEnd(ticket)
  }
}

export const still = (state: TaskState, glyph: TaskGlyphKind, text: string): TaskStatus => ({
  state,
  glyph,
  text,
  fraction: null,
})

function runningStatus(ticket: TicketSummary): TaskStatus {
  const running = { state: 'running', glyph: 'run' } as const
  const progress = makingProgress(ticket)
  if (!progress || progress.made === progress.want) {
    return { ...running, text: COPY.running, fraction: 0.5 }
  }
  const { made, want } = progress
  return { ...running, text: COPY.making(made + 1, want), fraction: Math.max(made / want, 0.15) }
}

function doneStatus(ticket: TicketSummary, { savedToData }: Known): TaskStatus {
  const { execution } = ticket
  const { partial, result } = execution
  const videos = videosDoneText(execution)
  if (doneWithIssues(execution) && partial) {
    return still(
      'partial',
      'need',
      videos ?? COPY.doneWithIssues(partial.failed.length, partial.jobs),
    )
  }
  if (videos) return still('done', 'done', videos)
  if (savedToData && resultCards(result).some(({ kind }) => kind === 'meta_insights')) {
    return still('done', 'done', COPY.inData)
  }
  const { images, videos: clips } = renderCounts(ticket)
  return still('done', 'done', images + clips > 0 ? COPY.inLibrary : COPY.done)
}

function planningEnd({ latestRequest, column }: TicketSummary): TaskStatus {
  const analysis = latestRequest?.analysisState
  if (analysis === 'failed' || analysis === 'uncertain') {
    return still('failed', 'failed', COPY.planningFailed)
  }
  if (analysis === 'cancelled') return still('stopped', 'paused', COPY.stopped)
  return column === 'done'
    ? still('done', 'done', COPY.done)
    : still('todo', 'todo', COPY.notStarted)
}

import { doneWithIssues, type TicketExecution } from '@plivan/contract/records/execution.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { TaskGlyphKind } from '../../kit/progress/progress-task-glyph.tsx'
import { KEYFRAME_STEP } from '../constants.ts'
import type { TaskRecord, TaskRecords } from '../record/task-record.ts'
import { resultCards } from '../results/result-cards.ts'
import { failureText } from '../runs/failure-text.ts'
import { makingProgress, renderCounts } from '../runs/making-counts.ts'
import { videosDoneText } from '../runs/video-overview.ts'
import { TASK_STATUS_COPY as COPY } from './status-copy.ts'
import { readTicket } from './ticket-reading.ts'

/** The names of the stages in product events. */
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
  /** How full the glyph of a running chat is drawn, from 0 to 1. Null for other chats. */
  fraction: number | null
}

/** The status of a chat in the chat list. */
export function chatStatus(
  ticket: TicketSummary,
  records: TaskRecords = {},
  savedToData = records[ticket.id]?.savedToData ?? false,
): TaskStatus & { need: boolean } {
  const record = records[ticket.id]
  const status = statusOfCard(ticket, { record, savedToData, waiting: COPY.waitingForSlot })
  return { ...status, need: status.glyph === 'need' }
}

/** What a row of the chat list shows. */
export function chatRowData(ticket: TicketSummary, records?: TaskRecords, savedToData?: boolean) {
  const status = chatStatus(ticket, records, savedToData)
  return {
    id: ticket.id,
    title: ticket.title,
    status,
    needsYou: status.need,
    running: status.glyph === 'run',
    updatedAt: ticket.updatedAt || ticket.createdAt,
    project: ticket.projectId ?? null,
  }
}

export type ChatRowData = ReturnType<typeof chatRowData>

interface Known {
  record: TaskRecord | undefined
  savedToData: boolean
  /** The text for a run that waits for its turn. */
  waiting: string
}

/** Used for the chat list and for the opened chat, so that both show the same status. */
export function statusOfCard(ticket: TicketSummary, known: Known): TaskStatus {
  if (ticket.archivedAt !== null) return still('archived', 'paused', COPY.archived)
  const { execution } = ticket
  const { stage } = readTicket(ticket, known.record)
  switch (stage) {
    case 'question':
      return still(stage, 'need', COPY.answer)
    case 'review':
      return execution.gate === KEYFRAME_STEP
        ? still('frames', 'need', COPY.approveFrames)
        : still(stage, 'need', COPY.readyToReview)
    case 'metaLimit':
      return still(stage, 'need', COPY.metaLimit)
    case 'plan':
      return still(stage, 'need', COPY.approvePlan)
    case 'partial':
      return still(stage, 'need', issuesText(execution) ?? COPY.done)
    case 'running':
      return runningStatus(ticket)
    case 'queued':
      return still(stage, 'todo', known.waiting)
    case 'planning':
      return { state: stage, glyph: 'run', text: COPY.planning, fraction: 0.2 }
    case 'planningWaits':
      return still('queued', 'todo', COPY.waitingForMeta)
    case 'approved':
      return still(stage, 'todo', COPY.readyToRun)
    case 'failed':
      return still(stage, 'failed', failureText(execution))
    case 'planningFailed':
      return still('failed', 'failed', COPY.planningFailed)
    case 'paused':
      return still(stage, 'paused', COPY.paused)
    case 'stopped':
      return still(stage, 'paused', COPY.stopped)
    case 'done':
      return still(stage, 'done', doneText(ticket, known.savedToData))
    case 'todo':
      return still(stage, 'todo', COPY.notStarted)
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

/** The text for a finished run that partly failed, or null for any other. */
export const issuesText = (run: TicketExecution) =>
  doneWithIssues(run) && run.partial
    ? (videosDoneText(run) ?? COPY.doneWithIssues(run.partial.failed.length, run.partial.jobs))
    : null

function doneText(ticket: TicketSummary, savedToData: boolean) {
  const { execution } = ticket
  // The service may list a chat as done although it never ran.
  if (execution.status !== 'done') return COPY.done
  const videos = videosDoneText(execution)
  if (videos) return videos
  const hasFigures = () =>
    resultCards(execution.result).some(({ kind }) => kind === 'meta_insights')
  if (savedToData && hasFigures()) return COPY.inData
  const { images, videos: clips } = renderCounts(ticket)
  return images + clips > 0 ? COPY.inLibrary : COPY.done
}

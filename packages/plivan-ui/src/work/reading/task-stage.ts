import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { VIDEO_LAST_GATE } from '../constants.ts'
import type { TaskRecord } from '../record/task-record.ts'
import { readTicket } from './ticket-reading.ts'

export type TaskStage =
  | 'unknown'
  | 'review-videos'
  | 'review'
  | 'partial'
  | 'done'
  | 'failed'
  | 'stopped'
  | 'question'
  | 'queued'
  | 'rendering'
  | 'making'
  | 'plan-ready'
  | 'planning'

/** The stage of a chat, for cards on other pages that link to it. */
export function taskStage(
  ticket: TicketSummary | null | undefined,
  reviewed = false,
  record?: TaskRecord,
): TaskStage {
  if (!ticket) return 'unknown'
  const { stage } = readTicket(ticket, record)
  switch (stage) {
    case 'review':
      return ticket.execution.gate === VIDEO_LAST_GATE ? 'review-videos' : stage
    case 'running':
      return reviewed ? 'rendering' : 'making'
    case 'plan':
      return 'plan-ready'
    case 'planningFailed':
      return 'failed'
    case 'paused':
      return 'stopped'
    case 'metaLimit':
    case 'approved':
    case 'todo':
      return 'queued'
    case 'planningWaits':
      return 'planning'
    case 'question':
    case 'partial':
    case 'queued':
    case 'planning':
    case 'failed':
    case 'stopped':
    case 'done':
      return stage
  }
}

/** What the operator asked for: a video, pictures, or a task of their own. */
export type WorkKind = 'video' | 'image' | 'own'

const STAGE_COPY = {
  notes: {
    'review-videos': 'The videos wait for your review',
    review: 'The key frames wait for your approval',
    partial: 'Done, but not everything could be made',
    done: 'Ready in the Library',
    failed: 'Something went wrong',
    stopped: 'Stopped',
    question: 'There is a question for you',
    queued: 'Waiting to start',
    rendering: 'Making the videos',
    making: 'Being made',
    'plan-ready': 'The plan is ready for your yes',
    planning: 'Being planned',
  } satisfies Record<Exclude<TaskStage, 'unknown'>, string>,
  followOn: (page: string) => `Follow it under ${page}`,
  reviewResults: 'The results wait for your review',
  ownDone: 'Done',
  actions: {
    open: 'Open',
    openLibrary: 'Open Library',
    reviewVideos: 'Review videos',
    reviewFrames: 'See key frames',
    reviewImages: 'See pictures',
  },
}

/** `page` is the name of the page that holds the chats. */
export function stageNote(stage: TaskStage, kind: WorkKind, page: string) {
  const { notes, followOn, reviewResults, ownDone } = STAGE_COPY
  if (stage === 'unknown') return followOn(page)
  if (kind !== 'video' && stage === 'review') return reviewResults
  if (kind !== 'video' && stage === 'rendering') return notes.making
  return kind === 'own' && stage === 'done' ? ownDone : notes[stage]
}

export function stageAction(stage: TaskStage, kind: WorkKind) {
  const { actions } = STAGE_COPY
  if (stage === 'done' && kind !== 'own') return actions.openLibrary
  if (stage === 'review-videos') return actions.reviewVideos
  if (stage === 'review' && kind === 'video') return actions.reviewFrames
  return stage === 'review' && kind === 'image' ? actions.reviewImages : actions.open
}

import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { memoizeEach } from '../../lib/memoize-each.ts'
import { IMAGE_STEP, KEYFRAME_STEP, VIDEO_LAST_GATE } from '../constants.ts'
import { isFromChat } from '../reading/job-source.ts'
import { type TaskPhase, taskPhase } from '../reading/task-phase.ts'
import { readTicket } from '../reading/ticket-reading.ts'
import type { TaskRecord } from '../record/task-record.ts'
import { namedMedia, ticketMediaOf } from '../results/ticket-media.ts'
import type { RunRead, StatusRead } from './job-status.ts'

/** The state of a ticket for the generating panel, or null when the panel does not list it. */
export const runRead = (ticket: TicketSummary, record?: TaskRecord) =>
  ticket.archivedAt === null ? runOf(ticket, taskPhase(ticket, record)) : null

const runOf = memoizeEach((ticket: TicketSummary, phase: TaskPhase): RunRead | null => {
  const own = namedMedia(ticket) ?? mediaOfGate(ticket.execution.gate)
  const guessed = own ?? ticketMediaOf(ticket)
  const isJob = guessed !== null && !isFromChat(ticket)
  const kind = guessed ?? 'video'
  const named = isJob || own !== null
  const read = isJob ? jobStatusOf(ticket, phase, kind) : chatStatusOf(ticket, phase, kind, named)
  return read && { kind, named, ...read }
})

function mediaOfGate(gate: string | null): Media | null {
  if (gate === VIDEO_LAST_GATE || gate === KEYFRAME_STEP) return 'video'
  return gate === IMAGE_STEP ? 'image' : null
}

const reading = (status: StatusRead['status'], more: Partial<StatusRead> = {}): StatusRead => ({
  status,
  waitsAt: null,
  asks: null,
  ...more,
})

/** Whether Meta's usage limit holds up the ticket. */
export const isLimited = (ticket: TicketSummary) => readTicket(ticket).stage === 'metaLimit'

function jobStatusOf(ticket: TicketSummary, phase: TaskPhase, kind: Media): StatusRead | null {
  switch (phase) {
    case 'planning':
    case 'queued':
      return isLimited(ticket) ? reading('waiting_input') : reading('planning')
    case 'drawing':
      return reading(kind === 'video' ? 'frames' : 'rendering')
    case 'waiting':
      return readAtGate(ticket.execution.gate, kind)
    case 'making':
      return reading('rendering')
    case 'done':
    case 'partial':
      return reading('ready')
    case 'failed':
      return reading('failed')
    case 'needs-answer':
      return reading('waiting_input')
    case 'plan-ready':
      return reading('asking', { asks: 'plan' })
    case 'stopped':
    case 'todo':
      return null
  }
}

function readAtGate(gate: string | null, kind: Media): StatusRead {
  switch (gate ?? (kind === 'video' ? KEYFRAME_STEP : IMAGE_STEP)) {
    case VIDEO_LAST_GATE:
      return reading('ready', { waitsAt: 'videos' })
    case IMAGE_STEP:
      return reading('ready', { waitsAt: 'images' })
    case KEYFRAME_STEP:
      return reading('awaiting_frames', { waitsAt: 'frames' })
    default:
      return reading('awaiting_review', { waitsAt: 'review' })
  }
}

/** A chat that only asked for figures has no results, so the panel drops it once it is done. */
function chatStatusOf(
  ticket: TicketSummary,
  phase: TaskPhase,
  kind: Media,
  named: boolean,
): StatusRead | null {
  const { execution, latestRequest, planReady } = ticket
  if (phase === 'planning' && latestRequest?.analysisState === 'analysing')
    return reading('writing')
  if (phase === 'needs-answer' && execution.status !== 'waiting_input') {
    return reading('asking', { asks: 'question' })
  }
  if (named) return jobStatusOf(ticket, phase, kind)
  switch (phase) {
    case 'planning':
      return planReady || isLimited(ticket) ? jobStatusOf(ticket, phase, kind) : null
    case 'queued':
    case 'needs-answer':
    case 'waiting':
    case 'plan-ready':
      return jobStatusOf(ticket, phase, kind)
    case 'failed':
      // Notifications list every failed run and link to the panel, so the panel has to list it too.
      return execution.status === 'failed' ? reading('failed') : null
    case 'drawing':
    case 'making':
      return reading('planning')
    case 'done':
    case 'partial':
    case 'stopped':
    case 'todo':
      return null
  }
}

import { atMetaLimit } from '@plivan/contract/records/execution.ts'
import { planningAtMetaLimit } from '@plivan/contract/records/request.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { rememberEach } from '../../../lib/remember-each.ts'
import type { RunRead, StatusRead } from '../../entry/job-status.ts'
import { taskPhase } from '../../entry/task-phase.ts'
import { isFromChat } from '../../entry/ticket-source.ts'
import { IMAGE_STEP, KEYFRAME_STEP, VIDEO_LAST_GATE } from '../constants.ts'
import { type Media, namedMedia, ticketMediaOf } from '../results/ticket-media.ts'

/** The state of a ticket for the generating panel, or null when the panel does not list it. */
export const runRead = rememberEach((ticket: TicketSummary): RunRead | null => {
  if (ticket.archivedAt !== null) return null
  const own = namedMedia(ticket) ?? mediaOfGate(ticket.execution.gate)
  const guessed = own ?? ticketMediaOf(ticket)
  if (isFromChat(ticket)) {
    const kind = guessed ?? 'video'
    const named = own !== null
    const read = chatStatusOf(ticket, kind, named)
    return read && { kind, named, ...read }
  }
  const read = guessed && jobStatusOf(ticket, guessed)
  return read && { kind: guessed, named: true, ...read }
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

export const isLimited = ({ execution, latestRequest }: TicketSummary) =>
  atMetaLimit(execution) || planningAtMetaLimit(latestRequest)

function jobStatusOf(ticket: TicketSummary, kind: Media): StatusRead | null {
  switch (taskPhase(ticket)) {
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
function chatStatusOf(ticket: TicketSummary, kind: Media, named: boolean): StatusRead | null {
  const { execution, latestRequest, planReady } = ticket
  const phase = taskPhase(ticket)
  if (phase === 'planning' && latestRequest?.analysisState === 'analysing')
    return reading('writing')
  if (phase === 'needs-answer' && execution.status !== 'waiting_input') {
    return reading('asking', { asks: 'question' })
  }
  if (phase === 'plan-ready') {
    // An approved plan asks the operator nothing.
    return ticket.planApprovedAt == null ? reading('asking', { asks: 'plan' }) : null
  }
  if (named) return jobStatusOf(ticket, kind)
  switch (phase) {
    case 'planning':
      return planReady || isLimited(ticket) ? jobStatusOf(ticket, kind) : null
    case 'queued':
    case 'needs-answer':
    case 'waiting':
      return jobStatusOf(ticket, kind)
    case 'failed':
      // The notifications list every failed run and lead to the panel.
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

import type { PlivanEvent } from '@plivan/contract/events.ts'
import { eventFailure } from '../../core/events/event-failure.ts'
import { failureText } from '../../work/runs/failure-text.ts'
import { isClickNote, localizeNoteTimes } from '../model/messages/note-times.ts'
import { HISTORY_COPY as COPY } from './history-copy.ts'

/** An event of a chat's history that is not a step of the latest run. */
export interface MilestoneRow {
  kind: 'milestone'
  key: string
  at: string
  label: string
  tone: 'ok' | 'info' | 'warn' | 'fail'
  event: PlivanEvent
  /** The events of an earlier attempt. Empty for a single event. */
  lines: PlivanEvent[]
  /** The server's own sentence about a failed run. */
  details?: string
}

/** Returns null for an event that the history leaves out. */
export function milestone(event: PlivanEvent): MilestoneRow | null {
  const said = wordsOf(event)
  if (!said) return null
  const { id, at } = event
  return { kind: 'milestone', key: `event-${id}`, at, event, lines: [], ...said }
}

type Said = Pick<MilestoneRow, 'label' | 'tone' | 'details'>

function wordsOf(event: PlivanEvent): Said | null {
  const { type, message } = event
  switch (type) {
    case 'ticket.created':
      return { label: COPY.created, tone: 'ok' }
    case 'plan.proposed':
      return { label: COPY.planReady, tone: 'ok' }
    case 'variants.reviewed':
      return { label: COPY.reviewSaved, tone: 'ok' }
    case 'execution.completed':
      return { label: message, tone: 'ok' }
    case 'agent.replied':
      return isClickNote(event) ? { label: localizeNoteTimes(message), tone: 'ok' } : null
    case 'analysis.cancelled':
    case 'analysis.skipped':
    case 'analysis.completed':
    case 'ticket.archived':
    case 'ticket.restored':
    case 'ticket.deleted':
      return { label: message, tone: 'info' }
    case 'execution.cancelled':
      return { label: COPY.paused, tone: 'info' }
    case 'agent.asked':
    case 'execution.waiting_input':
      return { label: COPY.waitingForAnswer, tone: 'warn' }
    case 'execution.waiting_review':
      return { label: message, tone: 'warn' }
    case 'analysis.meta_limit':
      return { label: COPY.waiting.metaLimit, tone: 'warn' }
    case 'execution.pending':
      return waitOf(event)
    case 'analysis.failed':
    case 'analysis.uncertain':
      return { label: message, tone: 'fail' }
    case 'execution.failed': {
      const details = message.trim()
      return { label: failureText(eventFailure(event)), tone: 'fail', ...(details && { details }) }
    }
    default:
      return null
  }
}

/** For any other reason, the run waits for a free place. */
const WAITS: Partial<Record<string, string>> = {
  planner_unavailable: COPY.waiting.planner,
  behind_own_runs: COPY.waiting.own,
  meta_unavailable: COPY.waiting.meta,
}

const waitOf = ({ payload: { queueReason } }: PlivanEvent): Said =>
  queueReason === 'meta_limit'
    ? { label: COPY.waiting.metaLimit, tone: 'warn' }
    : {
        label: (typeof queueReason === 'string' && WAITS[queueReason]) || COPY.waiting.slot,
        tone: 'info',
      }

const OUTCOMES: Partial<Record<string, string>> = {
  'execution.completed': COPY.outcome.done,
  'execution.failed': COPY.outcome.failed,
  'execution.cancelled': COPY.outcome.cancelled,
}

/** How an attempt ended. */
export const outcomeWord = (outcome: PlivanEvent | null) =>
  OUTCOMES[outcome?.type ?? ''] ?? COPY.outcome.unknown

import type { VariantStep } from '@plivan/contract/records/variant.ts'
import { type EventProperties, track } from '../../core/analytics/track.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { latestRequest } from '../../core/store/ticket-needs.ts'
import { taskMockNow } from '../record/task-mock-store.ts'
import { jobRows } from './job-rows.ts'
import { taskStatus } from './task-status.ts'

/** A run that waits for the operator's verdict, as it is shown on a page. */
export interface GateView {
  ticketId: string
  step?: VariantStep | undefined
  media?: 'video' | 'image' | undefined
  isKeyFrames: boolean
  pendingCount: number
  failedCount: number
  /** The highest version of the results at the gate. */
  version: number
}

export interface GateDecision {
  surface: 'task' | 'library_review_window' | 'library_tile'
  step?: VariantStep | undefined
  media?: 'video' | 'image' | undefined
  verdict: 'approve' | 'decline' | 'skip'
  /** The button that gave the verdict. */
  press: string
  variantsCount: number
  declineReason: string | null
  noteLength: number
  pinsCount: number
}

const viewed = new Map<string, number>()
const decided = new WeakSet<GateDecision>()

/** Reports each version of a gate once, when it is first shown. */
export function reviewGateViewed(view: GateView) {
  const { ticketId, step, version } = view
  const key = [ticketId, roundOf(ticketId) ?? 0, step ?? ''].join('\n')
  if ((viewed.get(key) ?? -Infinity) >= version) return
  viewed.set(key, version)
  track('review_gate_viewed', {
    ticket_id: ticketId,
    gate: step,
    gate_media: view.media,
    is_key_frames: view.isKeyFrames,
    pending_count: view.pendingCount,
    failed_count: view.failedCount,
    version,
  })
}

/** Reports a verdict once the server has answered, with the kind of error if it refused. */
export function reviewGateDecided(decision: GateDecision, success: boolean, errorKind?: string) {
  if (decided.has(decision)) return
  decided.add(decision)
  track('review_gate_decided', {
    surface: decision.surface,
    gate: decision.step,
    gate_media: decision.media,
    verdict: decision.verdict,
    press: decision.press,
    variants_count: decision.variantsCount,
    decline_reason: decision.declineReason,
    note_length: decision.noteLength,
    pins_count: decision.pinsCount,
    success,
    error_kind: success ? undefined : errorKind,
  })
}

/** The properties that every event about a chat has in common. */
export function taskEventDetails(ticketId: string) {
  const { snapshots, tickets } = usePlivan.getState()
  const snapshot = snapshots[ticketId]
  const kind = snapshot ? snapshot.ticket.kind : tickets[ticketId]?.kind
  return {
    ticket_id: ticketId,
    ticket_kind: kind ?? 'none',
    ...(snapshot && {
      task_state: taskStatus(
        snapshot,
        taskMockNow(ticketId),
        jobRows(snapshot.ticket, tickets, snapshots),
      ).state,
      round: roundOf(ticketId),
    }),
  }
}

/** Returns a function that reports actions in a chat, with the state that the chat has now. */
export function taskEvents(ticketId: string) {
  const details = taskEventDetails(ticketId)
  return (name: string, properties: EventProperties = {}) =>
    track(name, { ...details, ...properties })
}

/** Each follow-up starts a new round, whose gates are new as well. */
function roundOf(ticketId: string) {
  const snapshot = usePlivan.getState().snapshots[ticketId]
  return snapshot && latestRequest(snapshot.requests)?.revision
}

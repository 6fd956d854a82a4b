import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { type TaskPhase, taskPhase } from './task-phase.ts'
import { ticketNeedsYou } from './ticket-needs-you.ts'

const TONES = {
  'needs-answer': 'amber',
  waiting: 'amber',
  partial: 'amber',
  'plan-ready': 'amber',
  failed: 'red',
  done: 'green',
  queued: 'blue',
  making: 'blue',
  drawing: 'blue',
  planning: 'blue',
  stopped: 'neutral',
  todo: 'neutral',
} as const satisfies Record<TaskPhase, string>

/** The colour of a chat's status. */
export const cardTone = (ticket: TicketSummary) =>
  ticketNeedsYou(ticket) ? 'amber' : TONES[taskPhase(ticket)]

import { IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { cardOf } from '../../testing/records.ts'
import { ticketNeedsYou } from './ticket-reading.ts'

const AT = '2026-03-02T09:00:00Z'
const run = (more: Partial<TicketSummary['execution']>) => ({
  execution: { ...IDLE_EXECUTION, ...more },
})

test.each<[string, Partial<TicketSummary>, boolean]>([
  ['that is idle', {}, false],
  ['with a question', { needsInput: true }, true],
  ['with a question, put away', { needsInput: true, archivedAt: AT }, false],
  ['with a new plan', { planReady: true }, true],
  ['with an approved plan', { planReady: true, planApprovedAt: AT }, false],
  ['that is running', run({ status: 'running' }), false],
  ['that waits for a verdict', run({ status: 'waiting_review' }), true],
  ['at the Meta limit', run({ status: 'pending_capacity', queueReason: 'meta_limit' }), true],
  ['that waits for a place', run({ status: 'pending_capacity' }), false],
  [
    'done with a failed job',
    run({ status: 'done', partial: { jobs: 2, failed: [{ remoteId: 'r' }] } }),
    true,
  ],
])('a chat %s waits for the operator: %#', (_what, more, needsYou) => {
  expect(ticketNeedsYou(cardOf('a', more))).toBe(needsYou)
})

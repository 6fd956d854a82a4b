import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { snapshotOf } from '../../testing/records.ts'
import { planOf, requestOf, runOf } from '../../testing/ticket-parts.ts'
import { taskStatus } from '../../work/reading/task-status.ts'
import { approvalOf } from './approval-stage.ts'

const PLANNED = '2026-03-02T09:00:00Z'
const ended = { startedAt: PLANNED, finishedAt: '2026-03-02T10:00:00Z' }
const starts = { autoExecute: true }
const justPlanned = { ...starts, updatedAt: new Date().toISOString() }
const UNPAID = runOf('failed', { ...ended, startedAt: null, failureCode: 'not_enough_credits' })
const REFUSED: Partial<Ticket> = {
  adChange: { action: 'pause', adId: 'x' },
  execution: runOf('failed', ended),
}

test.each<[string, Partial<Ticket>, string | undefined]>([
  ['is about to start by itself', justPlanned, undefined],
  ['was to start by itself, but waits', starts, 'plan'],
  ['was stopped', { execution: runOf('cancelled', ended) }, 'continue'],
  ['failed', { execution: runOf('failed', ended) }, 'again'],
  ['replaces one that could not be paid for', { execution: UNPAID }, 'plan'],
  ['replaces an approved one', { planApprovedAt: PLANNED }, 'plan'],
  ['is older than a refused change of ads', REFUSED, undefined],
])('what can be done with an unapproved plan that %s: %#', (_what, more, stage) => {
  const { ticket, ...rest } = snapshotOf('a')
  const plans = [planOf({ createdAt: PLANNED })]
  const chat = { ...rest, ticket: { ...ticket, ...more }, plans, requests: [requestOf()] }
  expect(approvalOf(chat, taskStatus(chat))?.stage).toBe(stage)
})

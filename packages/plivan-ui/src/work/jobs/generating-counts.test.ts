import { IDLE_EXECUTION, type TicketExecution } from '@plivan/contract/records/execution.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { cardOf } from '../../testing/records.ts'
import { generatingCounts } from './generating-counts.ts'

const AT = '2026-03-02T09:00:00Z'
const JUST_AFTER = Date.parse(AT) + 60_000
const HOURS_LATER = Date.parse(AT) + 5 * 60 * 60_000

const VIDEO = { params: { media: 'video' } }
const run = (status: TicketExecution['status'], more: Partial<TicketExecution> = {}) => ({
  execution: { ...IDLE_EXECUTION, status, ...more },
})

test.each<[string, Partial<TicketSummary>, number, string | null]>([
  ['a run', run('running'), JUST_AFTER, 'generating'],
  ['a run that waits for its turn', run('pending_capacity'), JUST_AFTER, 'generating'],
  [
    'a run at the Meta limit',
    run('pending_capacity', { queueReason: 'meta_limit' }),
    JUST_AFTER,
    'toAnswer',
  ],
  [
    'a job, for which its chat speaks',
    { ...run('running'), parentRemoteId: 'r' },
    JUST_AFTER,
    null,
  ],
  ['an archived run', { ...run('running'), archivedAt: AT }, JUST_AFTER, null],
  ['a plan to approve', { planReady: true }, JUST_AFTER, 'toAnswer'],
  [
    'a plan that goes on by itself',
    { planReady: true, autoExecute: true, updatedAt: new Date().toISOString() },
    JUST_AFTER,
    'generating',
  ],
  [
    'a plan that was to go on by itself, but waits',
    { planReady: true, autoExecute: true },
    JUST_AFTER,
    'toAnswer',
  ],
  ['key frames to approve', run('waiting_review', { gate: 'keyframes' }), HOURS_LATER, 'toAnswer'],
  ['a finished video', { ...VIDEO, ...run('done') }, JUST_AFTER, null],
  ['a failure', { ...VIDEO, ...run('failed') }, JUST_AFTER, 'failed'],
  ['an old failure', { ...VIDEO, ...run('failed') }, HOURS_LATER, null],
  [
    'an old failure that nobody put away',
    { ...VIDEO, ...run('failed', { dismissedAt: null }) },
    HOURS_LATER,
    'failed',
  ],
])('%s counts: %#', (_what, more, now, counted) => {
  const nothing = { generating: 0, toAnswer: 0, toReview: 0, failed: 0 }
  expect(generatingCounts({ a: cardOf('a', more) }, {}, now)).toEqual({
    ...nothing,
    ...(counted && { [counted]: 1 }),
  })
})

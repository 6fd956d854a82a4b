import { expect, test } from 'vitest'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { planOf, runOf } from '../../testing/ticket-parts.ts'
import { tryAgainCost } from './try-again-job.ts'

test('another try has no price before its chat is read, and then that of the failure', () => {
  const startedAt = '2026-03-02T10:00:00Z'
  const execution = runOf('failed', { startedAt, creditsReturned: 225 })
  const tickets = { a: cardOf('a', { execution }) }
  expect(tryAgainCost('a', { tickets, snapshots: {} })).toBeNull()
  // The chat may have been read while the run was still at work.
  const chat = { ...snapshotOf('a'), plans: [planOf({ status: 'approved' })] }
  expect(tryAgainCost('a', { tickets, snapshots: { a: chat } })).toBe(225)
})

import { expect, test } from 'vitest'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { planOf, runOf } from '../../testing/ticket-parts.ts'
import { tryAgainCost } from './try-again-job.ts'

test('another try costs what was refunded, which is unknown until the chat is loaded', () => {
  const startedAt = '2026-03-02T10:00:00Z'
  const execution = runOf('failed', { startedAt, creditsReturned: 225, creditsHeld: 225 })
  const tickets = { a: cardOf('a', { execution }) }
  expect(tryAgainCost('a', { tickets, snapshots: {} })).toBeNull()
  // The chat may have been read while the run was still in progress.
  const chat = { ...snapshotOf('a'), plans: [planOf({ status: 'approved' })] }
  expect(tryAgainCost('a', { tickets, snapshots: { a: chat } })).toBe(225)
})

const MADE = { index: 1, state: 'made', name: '', media: 'video', ticketRemoteId: 'a' } as const

test.each([
  ['holds its credits', { creditsHeld: 450 }, 0],
  ['got nothing back', { creditsReturned: 0 }, 450],
  ['got a part back', { creditsReturned: 225 }, 450],
  ['made one of two videos', { creditsReturned: 225, videos: [MADE] }, 225],
  ['was never charged', {}, 450],
])('the price of another try for a run that %s', (_what, credits, cost) => {
  const execution = runOf('failed', { startedAt: '2026-03-02T10:00:00Z', ...credits })
  const args = { media: 'video', count: 2 }
  const planSteps = [{ skill: 'run_ad_pipeline', label: 'A video', cost: 'paid' as const, args }]
  // The plan of a run that started automatically was never approved.
  const chat = { ...snapshotOf('a'), plans: [planOf({ planSteps, status: 'proposed' })] }
  const tickets = { a: cardOf('a', { execution }) }
  expect(tryAgainCost('a', { tickets, snapshots: { a: chat } })).toBe(cost)
})

import { expect, test } from 'vitest'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { planOf, requestOf, runOf } from '../../testing/ticket-parts.ts'
import { freshPlan } from '../store/ticket-needs.ts'
import { api } from './api.ts'

test.each([
  ['archive', 'archived', true, 'a'],
  ['archive', 'still on the board', false, 'No answer'],
  ['restore', 'still archived', true, 'No answer'],
  ['restore', 'back on the board', false, 'a'],
] as const)('after a lost answer to “%s”, a chat is %s', async (action, _, isArchived, outcome) => {
  installServer((request) => {
    if (request.startsWith('POST')) return refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer')
    const isThere = request.includes('archived=true') === isArchived
    return answer({ tickets: isThere ? [cardOf('a')] : [], cursor: 0 })
  })
  const shelved = api.tickets[action]('a', 1).then(({ id }) => id)
  await expect(shelved.catch((error: Error) => error.message)).resolves.toBe(outcome)
})

test('the newest plan of a chat can be approved, even if the server lists it first', async () => {
  const execution = runOf('done', { finishedAt: '2026-03-02T10:00:00Z' })
  const plans = [
    planOf({ id: 'second', createdAt: '2026-03-02T11:00:00Z' }),
    planOf({ id: 'first', status: 'approved' }),
  ]
  const requests = [requestOf({ id: 's', revision: 2 }), requestOf({ analysisState: 'superseded' })]
  const chat = { ...snapshotOf('a'), ticket: cardOf('a', { execution }), requests }
  installServer(() => answer({ ...chat, plans }))
  for (const read of [api.tickets.get('a'), api.tickets.later('a')]) {
    expect(freshPlan({ ...(await read), execution })?.id).toBe('second')
  }
})

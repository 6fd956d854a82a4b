import { expect, test } from 'vitest'
import { snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { runOf } from '../../testing/ticket-parts.ts'
import { startRun } from './start-run.ts'

test.each([
  ['got no answer', 'accepted', refusal(0, 'UPSTREAM_UNAVAILABLE')],
  ['was answered by a gateway', 'accepted', refusal(504, 'UPSTREAM_UNAVAILABLE')],
  ['was refused', 'refused', refusal(409, 'CONFLICT')],
])('a run that is under way although its start %s counts as %s', async (_, outcome, reply) => {
  const { ticket, ...chat } = snapshotOf('a')
  const running = { ...chat, ticket: { ...ticket, execution: runOf('running') } }
  installServer((request) => (request.startsWith('GET') ? answer(running) : reply))
  expect(await startRun('a').catch(() => 'refused')).toBe(outcome)
})

import { expect, test, vi } from 'vitest'
import { NOTHING } from '../../core/actions/action-result.ts'
import { resetLocalState } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { runOf } from '../../testing/ticket-parts.ts'
import { runAdTicket } from './run-ad-ticket.ts'

test.each([
  ['idle', 'POST /api/tickets/a/execute'],
  ['failed', 'POST /api/tickets/a/execute'],
  ['running', 'GET /api/tickets/a'],
  ['done', 'GET /api/tickets/a'],
] as const)('a change of ads whose card says "%s" after a new start: %s', async (status, sent) => {
  usePlivan.setState({ tickets: { a: cardOf('a', { execution: runOf(status) }) } })
  const requests: string[] = []
  installServer((request) => {
    requests.push(request)
    return answer({ ...snapshotOf('a'), ticket: cardOf('a', { execution: runOf('done') }) })
  })
  expect(await runAdTicket('a')).toEqual({ ok: true })
  expect(requests).toEqual([sent])
})

test('a change that a colleague has begun is not begun again', async () => {
  installServer((request) =>
    request.endsWith('/execute')
      ? refusal(409, 'CONFLICT', 'This is at work already')
      : answer({ ...snapshotOf('b'), ticket: cardOf('b', { execution: runOf('done') }) }),
  )
  expect(await runAdTicket('b')).toEqual({ ok: true })
})

test('a change that still runs is not reported to the next user', async () => {
  const running = cardOf('c', { execution: runOf('running') })
  installServer(() => answer({ ...snapshotOf('c'), ticket: running }))
  const run = runAdTicket('c')
  await vi.waitFor(() => expect(usePlivan.getState().snapshots).toHaveProperty('c'))
  resetLocalState()
  expect(await run).toBe(NOTHING)
})

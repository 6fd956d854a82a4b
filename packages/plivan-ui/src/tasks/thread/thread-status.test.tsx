import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import type { TicketRequest } from '@plivan/contract/records/request.ts'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { requestOf, runOf } from '../../testing/ticket-parts.ts'
import type { JobRow } from '../../work/reading/job-rows.ts'
import { taskStatus } from '../../work/reading/task-status.ts'
import { ThreadStatus } from './thread-status.tsx'

const BEFORE = { startedAt: '2026-03-02T08:00:00Z', finishedAt: '2026-03-02T08:10:00Z' }
const AFTER = { startedAt: '2026-03-02T09:10:00Z' }
const WAIT = { reason: 'meta_unavailable', notBefore: null, try: 2, tryMax: 4 } as const

test.each<[string, TicketExecution, Partial<TicketRequest>, string | undefined]>([
  [
    'a request that nobody understood after a failed run',
    runOf('failed', BEFORE),
    { analysisState: 'uncertain' },
    'There is no plan: it is not clear what should be made. Say it in other words below.Try again',
  ],
  [
    'a planning that was stopped after it had ended a review',
    runOf('done', { ...BEFORE, finishedAt: requestOf().createdAt }),
    { analysisState: 'cancelled' },
    'You stopped the planning.Try again',
  ],
  [
    'a run that was continued after a stopped request',
    runOf('running', { ...AFTER, progress: 'Filming' }),
    { analysisState: 'cancelled' },
    'Filming',
  ],
  [
    'a video that was finished after a stopped request',
    runOf('done', { ...BEFORE, finishedAt: '2026-03-02T09:20:00Z' }),
    { analysisState: 'cancelled' },
    undefined,
  ],
  [
    'a planning that waits for Meta after a paused run',
    runOf('cancelled', { ...BEFORE, progress: 'Filming' }),
    { analysisState: 'pending', analysisWait: WAIT },
    'Waiting for Meta (try 2 of 4)',
  ],
])('the end of a chat describes %s', async (_, execution, request, text) => {
  const { ticket, ...chat } = snapshotOf('a')
  const snapshot = { ...chat, ticket: { ...ticket, execution }, requests: [requestOf(request)] }
  const { container } = await render(
    <ThreadStatus
      snapshot={snapshot}
      status={taskStatus(snapshot)}
      roundJobs={[]}
      rows={[]}
      runIsTold={false}
      aborting={false}
      onStop={() => {}}
    />,
  )
  expect(container.querySelector('output, [data-state]')?.textContent).toBe(text)
})

test('a paused job can be continued alone, unless its whole chat is paused', async () => {
  const { ticket, ...chat } = snapshotOf('a')
  const execution = runOf('cancelled', { creditsReturned: 225 })
  const job = { remoteId: 'b', index: 1, label: 'The mug' }
  const row: JobRow = { job, ticket: cardOf('b', { execution }), state: 'paused' }
  const sent: string[] = []
  installServer((request) => {
    sent.push(request)
    return answer(snapshotOf('b'))
  })
  const statusOf = (status: 'running' | 'cancelled') => {
    const snapshot = { ...chat, ticket: { ...ticket, execution: runOf(status) } }
    return (
      <ThreadStatus
        snapshot={snapshot}
        status={taskStatus(snapshot)}
        roundJobs={[]}
        rows={[row]}
        runIsTold={false}
        aborting={false}
        onStop={() => {}}
      />
    )
  }
  const screen = await render(statusOf('running'))
  const goOn = screen.getByRole('button', { name: '225 credits Continue' })
  await goOn.click()
  await expect.poll(() => sent).toEqual(['POST /api/tickets/b/execute'])
  await screen.rerender(statusOf('cancelled'))
  await expect.element(screen.getByText('The mug')).toBeVisible()
  await expect.element(goOn).not.toBeInTheDocument()
})

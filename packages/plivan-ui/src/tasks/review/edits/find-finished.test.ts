import { expect, test } from 'vitest'
import { snapshotOf } from '../../../testing/records.ts'
import { runOf, variantOf } from '../../../testing/ticket-parts.ts'
import { findFinished } from './find-finished.ts'

const made = (runId: string, id: string, version: number) => ({
  kind: 'ad_run',
  runId,
  variants: JSON.parse(JSON.stringify([variantOf(id, { version })])),
})
const { ticket, ...chat } = snapshotOf('a')
const CHAT = {
  ...chat,
  ticket: {
    ...ticket,
    variants: [variantOf('now')],
    execution: runOf('done', { result: made('run-3', 'now', 1) }),
  },
  results: [0, 1].map((revision) => ({
    id: `r${revision}`,
    ticketId: 'a',
    revision,
    result: made(`run-${revision + 1}`, 'kept', revision + 1),
    finishedAt: '2026-03-02T10:00:00Z',
  })),
}
const JOB = { ...snapshotOf('b').ticket, variants: [variantOf('of-job')] }

test.each([
  ['the present one', 'now', 'run-3', [null, 1]],
  ['one of a run that the service does not name', 'of-job', 'run-9', [null, 1]],
  ['that of the named run', 'kept', 'run-1', [0, 1]],
  ['the newest without a run', 'kept', '', [1, 2]],
  ['none of another run', 'kept', 'run-9', undefined],
  ['none that is gone', 'gone', '', undefined],
])('a request to change a finished result finds %s', (_, variantId, runId, expected) => {
  const found = findFinished({ variantId, runId }, CHAT, [JOB])
  expect(found && [found.round, found.variant.version]).toEqual(expected ?? null)
})

import type { PlivanEvent } from '@plivan/contract/events.ts'
import { expect, test } from 'vitest'
import { eventOf } from '../../testing/records.ts'
import { runOf } from '../../testing/ticket-parts.ts'
import { buildTimeline } from './timeline.ts'
import { executionUsageTotal, jobsUsage } from './usage.ts'

const STEPS = ['research', 'keyframes', 'videos'].map((key) => ({ key, label: key }))
const timeOf = (id: number) => new Date(Date.UTC(2026, 2, 2, 9, id)).toISOString()
const event = (id: number, type: string, payload: PlivanEvent['payload'] = {}, message = '') => ({
  ...eventOf(id, type, 'a', payload),
  at: timeOf(id),
  message,
})
const progress = (id: number, attempt: number, step?: string) =>
  event(id, 'execution.progress', { attempt, ...(step && { step }) }, `line ${id}`)

const told = (events: PlivanEvent[], execution = runOf('running'), now = timeOf(20)) =>
  buildTimeline(events, execution, Date.parse(now)).map((row) =>
    row.kind === 'step'
      ? [row.key, row.status, row.durationMs]
      : [row.label, row.tone, row.lines.length],
  )

test('an earlier attempt is a single row, and the latest one shows its steps', () => {
  const events = [
    event(1, 'ticket.created'),
    progress(2, 1, 'research'),
    event(3, 'execution.pending', { attempt: 1, queueReason: 'meta_unavailable' }),
    event(4, 'execution.failed', { attempt: 1, failureCode: 'page_blocked' }, 'Blocked'),
    event(5, 'agent.replied', {}, 'I will try again'),
    // Before the run names a step, its lines belong to the first one.
    progress(6, 2),
    progress(8, 2, 'keyframes'),
    event(9, 'variants.reviewed'),
    progress(10, 2, 'extra_check'),
    progress(11, 2, 'keyframes'),
  ]
  const run = runOf('running', { attempts: 2, steps: STEPS, step: 'keyframes' })
  expect(told(events, run, timeOf(12))).toEqual([
    ['Chat started', 'ok', 0],
    ['Earlier run: failed', 'fail', 3],
    ['research', 'done', 2 * 60_000],
    ['keyframes', 'running', 4 * 60_000],
    ['videos', 'upcoming', null],
    ['extra_check', 'upcoming', null],
    ['Your review was saved', 'ok', 0],
  ])
})

test('steps without reports come last, and those of a finished run are all done', () => {
  const created = event(1, 'ticket.created')
  const waiting = runOf('pending_capacity', { attempts: 1, steps: STEPS, step: 'research' })
  expect(told([created], waiting).map(([what, status]) => [what, status])).toEqual([
    ['Chat started', 'ok'],
    ['research', 'waiting'],
    ['keyframes', 'upcoming'],
    ['videos', 'upcoming'],
  ])
  const done = [
    progress(2, 1, 'research'),
    progress(5, 1, 'videos'),
    event(9, 'execution.completed', { attempt: 1 }, 'Made'),
  ]
  expect(told(done, runOf('done', { attempts: 1, steps: STEPS, step: 'done' }))).toEqual([
    ['research', 'done', 3 * 60_000],
    ['keyframes', 'done', 0],
    ['videos', 'done', 4 * 60_000],
    ['Made', 'ok', 0],
  ])
})

test('a failure is described in plain words, with the server’s message as details', () => {
  const failed = event(3, 'execution.failed', { failureCode: 'page_blocked' }, ' Blocked by x ')
  const [row] = buildTimeline([failed], runOf('failed'), 0)
  expect(row).toMatchObject({
    label: 'The product page could not be read',
    details: 'Blocked by x',
  })
})

test('the costs of a run add up without rounding errors', () => {
  const call = { step: 'research', model: 'm', calls: 2, failed: 0, costUsd: 0.1 }
  const run = runOf('done', { usage: [call, call, call] })
  expect(executionUsageTotal(run)).toEqual({ costUsd: 0.3, calls: 6, failed: 0 })
  const jobs = [run, runOf('queued'), run].map((execution) => ({ execution }))
  expect(jobsUsage(jobs)).toEqual({ costUsd: 0.6, calls: 12, jobs: 2 })
  expect(jobsUsage(jobs.slice(1, 2))).toBeNull()
})

import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { expect, test, vi } from 'vitest'
import { MINUTE } from '../../lib/times.ts'
import { cardOf } from '../../testing/records.ts'
import { requestOf, runOf, variantOf } from '../../testing/ticket-parts.ts'
import { progressTarget, usualRunMinutes } from '../runs/progress.ts'
import { liveBandOf } from '../runs/run-bands.ts'
import type { JobStatus } from './job-status.ts'
import { barOf, nextProgress, tickProgress, useProgressStore } from './shown-progress.ts'

const START = '2026-03-02T09:00:00Z'
const after = (minutes: number) => new Date(Date.parse(START) + minutes * MINUTE).toISOString()

test.each<[number | undefined, JobStatus, number, boolean, number]>([
  [undefined, 'planning', 12, false, 12],
  [undefined, 'ready', 50, false, 100],
  [30, 'frames', 90, false, 31],
  [30, 'frames', 90, true, 90],
  [30, 'frames', 10, false, 30],
  [30, 'frames', 10, true, 30],
  [30, 'writing', 2, false, 2],
  [100, 'ready', 100, false, 100],
  [100, 'rendering', 46, false, 46],
  [93, 'failed', 46, false, 0],
])(
  'a bar that shows %s for "%s" work at %i percent moves to $4',
  (shown, status, progress, snap, next) => {
    expect(nextProgress(shown, { status, progress }, snap)).toBe(next)
  },
)

test('bars that have reached their target cause no renders', () => {
  const jobs = [{ id: 'a', status: 'ready', progress: 100 }] as const
  tickProgress(jobs)
  const redraw = vi.fn<() => void>()
  const stop = useProgressStore.subscribe(redraw)
  tickProgress(jobs)
  expect(redraw).not.toHaveBeenCalled()
  tickProgress([])
  expect(useProgressStore.getState().shown).toEqual({})
  stop()
})

test('a change to finished work does not start with a full bar, even before the next tick', () => {
  tickProgress([{ id: 'a', status: 'ready', progress: 100 }])
  expect(barOf(useProgressStore.getState(), 'a', 100)).toBe(100)
  expect(barOf(useProgressStore.getState(), 'a', 46)).toBe(46)
})

test.each<[string, Partial<TicketSummary>, string]>([
  ['that has not started', { execution: runOf('queued', { step: 'videos' }) }, 'planning'],
  [
    'that reads up on the product',
    { execution: runOf('running', { step: 'research' }) },
    'planning',
  ],
  ['that draws', { execution: runOf('running', { step: 'keyframes-2' }) }, 'frames'],
  ['that films', { execution: runOf('running', { step: 'videos' }) }, 'rendering'],
  ['that failed before it began', { execution: runOf('failed') }, 'frames'],
  [
    'whose product sample alone was judged',
    {
      execution: runOf('running', { step: 'keyframes' }),
      variants: [variantOf('s', { step: 'product_samples', reviewedAt: START })],
    },
    'frames',
  ],
])('a run %s is shown in its phase', (_what, more, band) => {
  expect(liveBandOf(cardOf('a', more), 'video')).toBe(band)
})

test('the bar stays within its phase however long the work takes', () => {
  const steps = ['research', 'keyframes', 'videos'].map((key) => ({ key, label: key }))
  const card = cardOf('a', {
    latestRequest: requestOf({ createdAt: START }),
    execution: runOf('running', { startedAt: START, step: 'keyframes', steps }),
  })
  const targets = [0, 1, 5, 600].map((minutes) =>
    progressTarget(card, 'frames', Date.parse(after(minutes)), 10),
  )
  expect(targets).toEqual(targets.toSorted((a, b) => a - b))
  expect(targets[0]).toBe(20)
  expect(targets[3]).toBeLessThan(45)
  expect(progressTarget(card, 'frames', Date.parse(after(-5)), 10)).toBe(20)
  const counted = { ...card.execution, progress: 'Draw the key frames: 3 of 4' }
  expect(progressTarget({ ...card, execution: counted }, 'frames', Date.parse(START))).toBe(32.5)
})

test.each([
  [[3, 5, 10], 5],
  [[4, 3], 4],
  [[0.2], 1],
  [[], null],
])('runs of %j minutes usually take %s', (lengths, usual) => {
  const tickets = lengths.map((minutes, place) =>
    cardOf(`${place}`, {
      params: { media: 'video' },
      execution: runOf('done', { startedAt: START, finishedAt: after(minutes) }),
    }),
  )
  expect(usualRunMinutes(tickets, 'video')).toBe(usual)
})

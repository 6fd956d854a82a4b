import type { ExecutionVideo } from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { requestOf, runOf, variantOf } from '../../testing/ticket-parts.ts'
import type { JobState } from '../../work/reading/job-rows.ts'
import { type ResultCard, resultCards } from '../../work/results/result-cards.ts'
import { runEnd } from '../model/results/run-end.ts'
import { notMadeLines } from './again/make-again.ts'
import { resultTasks } from './cards/result-tasks.ts'
import { countParts, finalCounts } from './final-counts.ts'
import { partsWithoutJob } from './jobs/job-entry.ts'
import { groupJobOutcomes, jobNumbers } from './jobs/job-outcomes.ts'

const done = (id: string, more: Parameters<typeof variantOf>[1] = {}) =>
  variantOf(id, { status: 'done', url: `https://a.example/${id}`, ...more })
const failed = (id: string, error: string) => variantOf(id, { status: 'failed', error })

/** A job of a chat with its results. */
function jobOf(index: number, state: JobState, ticket: Partial<Ticket>, cards: ResultCard[] = []) {
  const whole = cardOf(`job-${index}`, ticket)
  const job = { remoteId: `remote-${index}`, index, label: '' }
  return { index, label: '', row: { job, ticket: whole, state }, ticket: whole, cards }
}

test('a round counts what is ready, skipped and failed, but no jobs that are still running', () => {
  const jobs = [
    jobOf(1, 'done', { variants: [done('a'), done('b'), done('c', { media: 'image' })] }),
    jobOf(2, 'done', { variants: [variantOf('d', { status: 'skipped' })] }),
    jobOf(3, 'failed', {}),
    jobOf(4, 'executing', { variants: [done('e')] }),
  ]
  const parts = countParts(finalCounts(jobs))
  expect(parts.map(({ key }) => key)).toEqual(['ready', 'videos', 'photos', 'skipped', 'failed'])
  expect(finalCounts(jobs)).toMatchObject({ ready: 3, videos: 2, photos: 1, skipped: 1, failed: 1 })
  expect(countParts(finalCounts([jobOf(1, 'failed', {})]))[0]).toMatchObject({ tone: 'amber' })
})

test('jobs with the same outcome are grouped, with the most common reason', () => {
  const variants = [failed('a', 'Blurred'), failed('b', 'Too  dark!'), failed('c', 'too dark')]
  const jobs = [
    jobOf(3, 'done', { variants: [done('x')] }),
    jobOf(1, 'done', { variants: [done('y')] }),
    jobOf(2, 'done', { variants }),
    jobOf(4, 'paused', { execution: runOf('cancelled') }),
  ]
  expect(groupJobOutcomes(jobs)).toMatchObject([
    { outcome: 'made', media: 'video', jobs: [1, 3] },
    { outcome: 'missing', reason: 'Too  dark!', jobs: [2] },
    { outcome: 'stopped', media: 'other', adRun: false, jobs: [4] },
  ])
  expect(jobNumbers([8, 1, 2, 3, 5, 7, 3])).toBe('1–3, 5, 7–8')
})

test('the list of missing videos keeps those that have been retried since', () => {
  const video = (index: number, state: ExecutionVideo['state'], job: string): ExecutionVideo => ({
    index,
    state,
    name: '',
    media: 'video',
    ticketRemoteId: job,
  })
  const videos = [
    video(1, 'made', 'first'),
    video(2, 'making', 'first'),
    video(3, 'not_made', 'first'),
    video(4, 'making', 'again'),
    video(5, 'made', 'again'),
  ]
  const jobs = [{ remoteId: 'first' }, { remoteId: 'again', remakeOf: 'first' }]
  expect(notMadeLines(videos, jobs).map(({ index }) => index)).toEqual([3, 4, 5])
})

test('results already shown for a job are not repeated for the chat', () => {
  const images = (url: string) => ({ kind: 'images', items: [{ url, width: 1 }], caption: 'Mugs' })
  const [card, other] = ['https://a.example/1', 'https://a.example/2'].map(images)
  const result = { kind: 'agent', results: [card ?? null, other ?? null] }
  const entry = { ...jobOf(1, 'done', {}, resultCards(card ?? null)), own: null, loading: false }
  expect(partsWithoutJob(result, [entry])).toEqual(resultCards(other ?? null))
})

test('a result is divided into its tasks, in the order of their numbers', () => {
  const part = (text: string, index?: number) => ({
    kind: 'markdown',
    text,
    ...(index && { task: { index, label: `Task ${index}` } }),
  })
  const results = [part('c', 3), part('all'), part('a', 1), part(' ', 1), part('d', 3)]
  const { overview, tasks } = resultTasks({ kind: 'agent', results })
  expect(overview).toEqual([{ kind: 'markdown', text: 'all' }])
  expect(tasks.map(({ task, cards }) => [task.index, cards.length])).toEqual([
    [1, 1],
    [3, 2],
  ])
})

test('the result of a run is placed above the request that ended the run', () => {
  const [begun, asked, ended] = [0, 1, 2].map((hour) => `2026-03-02T1${hour}:00:00Z`)
  const chat = snapshotOf('a')
  const execution = runOf('done', { startedAt: begun, finishedAt: ended })
  const endOf = (createdAt: string | undefined) =>
    runEnd({ ticket: { ...chat.ticket, execution }, requests: [requestOf({ createdAt })] })
  expect(endOf(begun)).toBe(Date.parse(ended ?? ''))
  expect(endOf(asked)).toBeLessThan(Date.parse(asked ?? ''))
})

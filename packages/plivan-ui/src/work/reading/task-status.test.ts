import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { TicketRequest } from '@plivan/contract/records/request.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { summaryOfSnapshot } from '../../core/store/summary-of-snapshot.ts'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { planOf, requestOf, runOf, variantOf } from '../../testing/ticket-parts.ts'
import { EMPTY_TASK, type TaskRecord } from '../record/task-record.ts'
import { chatStatus } from './chat-status.ts'
import { jobRows } from './job-rows.ts'
import { taskStatus } from './task-status.ts'

const BEFORE = '2026-03-02T08:00:00Z'
const PLANNED_AT = '2026-03-02T09:00:00Z'
const AFTER = '2026-03-02T10:00:00Z'

interface Chat {
  run?: TicketExecution
  request?: Partial<TicketRequest>
  plan?: Partial<Plan> | null
  more?: Partial<Ticket>
  record?: Partial<TaskRecord>
}

const wait = (reason: 'meta_unavailable' | 'meta_limit') =>
  ({
    analysisState: 'pending',
    analysisWait: { reason, notBefore: null, try: null, tryMax: null },
  }) as const
const made = (count: number, of: number) =>
  Array.from({ length: of }, (_, place) =>
    variantOf(`v${place}`, {
      url: 'https://a.example/v',
      status: place < count ? 'pending' : 'rendering',
    }),
  )
const partial = { jobs: 5, failed: [{ remoteId: 'x' }, { remoteId: 'y' }] }
const NUMBERS = { kind: 'meta_insights' }
const VIDEO = {
  index: 1,
  state: 'made',
  name: 'A',
  media: 'video',
  ticketRemoteId: 'a',
} as const

test.each<[string, Chat, string, string, string]>([
  ['no plan yet', { plan: null }, 'todo', 'todo', 'Not started'],
  ['a new plan', {}, 'plan', 'need', 'Approve plan'],
  [
    'a plan approved here',
    { record: { approvedPlanId: 'p', approvedRequestId: 'r' } },
    'approved',
    'todo',
    'Ready to run',
  ],
  [
    'a plan approved by a colleague',
    { plan: { status: 'approved' }, more: { planApprovedAt: AFTER } },
    'approved',
    'todo',
    'Ready to run',
  ],
  [
    'an approved plan that was to start by itself',
    {
      plan: { status: 'approved' },
      more: { autoExecute: true, planApprovedAt: AFTER, updatedAt: new Date().toISOString() },
    },
    'approved',
    'todo',
    'Ready to run',
  ],
  [
    'a plan made after a run',
    { run: runOf('done', { finishedAt: BEFORE }) },
    'plan',
    'need',
    'Approve plan',
  ],
  [
    'such a plan, approved but not run',
    {
      run: runOf('done', { finishedAt: BEFORE }),
      plan: { status: 'approved' },
      more: { planApprovedAt: AFTER },
    },
    'approved',
    'todo',
    'Ready to run',
  ],
  ['a plan that has run', { run: runOf('done', { finishedAt: AFTER }) }, 'done', 'done', 'Done'],
  [
    'a plan beside a run',
    { run: runOf('running', { startedAt: BEFORE }) },
    'running',
    'run',
    'Being made',
  ],
  [
    'a run that was paused',
    { run: runOf('cancelled', { finishedAt: AFTER }) },
    'paused',
    'paused',
    'Paused',
  ],
  [
    'a follow-up that is being planned',
    { run: runOf('done'), request: { analysisState: 'analysing' } },
    'planning',
    'run',
    'Planning',
  ],
  [
    'a question after a run',
    { run: runOf('done'), request: { analysisState: 'waiting_input' } },
    'question',
    'need',
    'Answer 1 question',
  ],
  [
    'a planning that failed',
    { request: { analysisState: 'uncertain' }, plan: null },
    'failed',
    'failed',
    'Planning failed',
  ],
  [
    'a planning that was stopped',
    { request: { analysisState: 'cancelled' }, plan: null },
    'stopped',
    'paused',
    'Stopped',
  ],
  [
    'a planning that waits for Meta',
    { request: wait('meta_unavailable') },
    'queued',
    'todo',
    'Waiting for Meta',
  ],
  [
    'a planning at the Meta limit',
    { request: wait('meta_limit') },
    'metaLimit',
    'need',
    'Meta’s usage limit is reached',
  ],
  [
    'key frames to approve',
    { run: runOf('waiting_review', { gate: 'keyframes' }) },
    'frames',
    'need',
    'Approve key frames',
  ],
  [
    'videos to review',
    { run: runOf('waiting_review', { gate: 'video' }) },
    'review',
    'need',
    'Ready to review',
  ],
  [
    'a failure',
    { run: runOf('failed', { failureCode: 'page_blocked' }) },
    'failed',
    'failed',
    'The product page could not be read',
  ],
  [
    'a start that failed for want of credits',
    {
      run: runOf('failed', { failureCode: 'not_enough_credits', finishedAt: AFTER }),
      plan: { status: 'approved' },
      more: { planApprovedAt: AFTER },
    },
    'failed',
    'failed',
    'Not enough credits',
  ],
  [
    'failed jobs',
    { run: runOf('done', { finishedAt: AFTER, partial }) },
    'partial',
    'need',
    '2 of 5 jobs failed',
  ],
  [
    'videos made',
    { run: runOf('done', { finishedAt: AFTER, videos: [VIDEO], videosPlanned: 3 }) },
    'done',
    'done',
    '1 of 3 videos made',
  ],
  [
    'numbers on the data board',
    { run: runOf('done', { finishedAt: AFTER, result: NUMBERS }), record: { savedToData: true } },
    'done',
    'done',
    'In Data',
  ],
  [
    'a video in the Library',
    { run: runOf('done', { finishedAt: AFTER }), more: { variants: made(1, 1) } },
    'done',
    'done',
    'In the Library',
  ],
  [
    'a question, archived',
    { request: { analysisState: 'waiting_input' }, more: { archivedAt: AFTER } },
    'archived',
    'paused',
    'Archived',
  ],
])(
  'a chat with %s has the same status in the chat list and when it is open',
  (_what, chat, state, glyph, text) => {
    const { run = runOf('idle'), request, plan = {}, more, record } = chat
    const ticket = cardOf('a', { execution: run, ...more })
    const snapshot = {
      ...snapshotOf('a'),
      ticket,
      requests: [requestOf(request)],
      plans: plan ? [planOf({ createdAt: PLANNED_AT, ...plan })] : [],
    }
    const task = { ...EMPTY_TASK, ...record }
    expect(taskStatus(snapshot, task)).toMatchObject({ state, glyph, text })
    const card = summaryOfSnapshot(snapshot)
    expect(chatStatus(card, { a: task })).toMatchObject({
      state,
      glyph,
      text,
      need: glyph === 'need',
    })
  },
)

test.each([
  [0, 4, 'Making 1 of 4', 0.15],
  [1, 4, 'Making 2 of 4', 0.25],
  [4, 4, 'Being made', 0.5],
])('a run with %i of %i made reads "%s"', (count, of, text, fraction) => {
  const card = cardOf('a', { execution: runOf('running'), variants: made(count, of) })
  expect(chatStatus(card)).toMatchObject({ text, fraction })
})

test('an open chat says what its run waits for, and whether one of its jobs is held up', () => {
  const job = cardOf('j', {
    remoteId: 'remote-j',
    parentRemoteId: 'remote-a',
    execution: runOf('pending_capacity', { queueReason: 'meta_limit' }),
  })
  const jobs = [{ remoteId: 'remote-j', index: 1, label: '' }]
  const chatIn = (execution: TicketExecution) => {
    const snapshot = snapshotOf('a')
    return { ...snapshot, ticket: { ...snapshot.ticket, execution, jobs } }
  }
  const running = chatIn(runOf('running'))
  expect(taskStatus(running, EMPTY_TASK, jobRows(running.ticket, { j: job }, {})).state).toBe(
    'metaLimit',
  )
  expect(taskStatus(running, EMPTY_TASK, jobRows(running.ticket, {}, {})).state).toBe('running')
  const behind = chatIn(runOf('pending_capacity', { queueReason: 'behind_own_runs' }))
  expect(taskStatus(behind).text).toBe('Waiting for your other work')
  expect(chatStatus(summaryOfSnapshot(behind)).text).toBe('Waiting to start')
})

import { IDLE_EXECUTION, type TicketExecution } from '@plivan/contract/records/execution.ts'
import { PlanSchema } from '@plivan/contract/records/plan.ts'
import { type AnalysisState, TicketRequestSchema } from '@plivan/contract/records/request.ts'
import { expect, test } from 'vitest'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { taskState } from './task-state.ts'

const PLANNED_AT = '2026-03-02T09:00:00Z'
const BEFORE = '2026-03-02T08:00:00Z'
const AFTER = '2026-03-02T10:00:00Z'

const request = (analysisState: AnalysisState) =>
  TicketRequestSchema.parse({
    id: 'r',
    ticketId: 'a',
    revision: 1,
    kind: 'initial',
    text: '',
    attachmentIds: [],
    answers: {},
    analysisState,
    analysisError: null,
    analysisRevision: 0,
    createdAt: PLANNED_AT,
    updatedAt: PLANNED_AT,
  })

const PLAN = PlanSchema.parse({
  id: 'p',
  ticketId: 'a',
  requestId: 'r',
  revision: 1,
  title: null,
  brief: null,
  steps: [],
  assumptions: [],
  willDo: null,
  planSteps: [],
  status: 'proposed',
  model: null,
  usage: null,
  createdAt: PLANNED_AT,
  approvedAt: null,
})

const JOBS = [{ remoteId: 'remote-job', index: 1, label: '' }]
const LIMITED = { status: 'pending_capacity', queueReason: 'meta_limit' } as const

test.each<[string, Partial<TicketExecution>, AnalysisState, string]>([
  ['a new plan', {}, 'ready', 'plan'],
  ['a plan that is older than its run', { status: 'done', finishedAt: AFTER }, 'ready', 'done'],
  ['a plan made after a run', { status: 'done', finishedAt: BEFORE }, 'ready', 'plan'],
  ['a plan beside a run', { status: 'running', startedAt: BEFORE }, 'ready', 'running'],
  ['a follow-up that is being planned', { status: 'done' }, 'analysing', 'planning'],
  ['a question after a run', { status: 'done' }, 'waiting_input', 'question'],
  ['a planning that failed', {}, 'uncertain', 'failed'],
  ['key frames to approve', { status: 'waiting_review', gate: 'keyframes' }, 'ready', 'frames'],
  ['a run at the Meta limit', LIMITED, 'ready', 'metaLimit'],
])('a chat with %s', (_what, run, analysis, state) => {
  const snapshot = snapshotOf('a')
  const ticket = { ...snapshot.ticket, execution: { ...IDLE_EXECUTION, ...run } }
  const chat = { ...snapshot, ticket, requests: [request(analysis)], plans: [PLAN] }
  expect(taskState(chat, {})).toBe(state)
})

test('a chat is at the Meta limit while one of its jobs is', () => {
  const snapshot = snapshotOf('a')
  const execution = { ...IDLE_EXECUTION, status: 'running' } as const
  const chat = { ...snapshot, ticket: { ...snapshot.ticket, execution, jobs: JOBS } }
  const job = cardOf('j', {
    remoteId: 'remote-job',
    parentRemoteId: 'remote-a',
    execution: { ...IDLE_EXECUTION, ...LIMITED },
  })
  expect(taskState(chat, { j: job })).toBe('metaLimit')
  expect(taskState(chat, {})).toBe('running')
})

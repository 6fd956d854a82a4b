import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { TicketRequest } from '@plivan/contract/records/request.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { summaryOfSnapshot } from '../core/store/summary-of-snapshot.ts'
import { cardOf, snapshotOf } from '../testing/records.ts'
import { planOf, requestOf, runOf, variantOf } from '../testing/ticket-parts.ts'
import { workOfChats } from '../work/jobs/chat-work.ts'
import { generatingCounts } from '../work/jobs/generating-counts.ts'
import { isLiveStatus, waitsForYou } from '../work/jobs/job-status.ts'
import { jobsOf } from '../work/jobs/job.ts'
import { boardOf } from '../work/reading/board.ts'
import { chatRowData, type TaskStatus } from '../work/reading/chat-status.ts'
import { homeTickets } from '../work/reading/home-tickets.ts'
import { taskStage, type TaskStage } from '../work/reading/task-stage.ts'
import { taskStatus } from '../work/reading/task-status.ts'
import { EMPTY_TASK } from '../work/record/task-record.ts'
import { notificationRows } from './notifications/notification-rows.ts'

const REQUESTED = '2026-03-02T08:00:00Z'
const RAN = '2026-03-02T09:00:00Z'
const PLANNED_AGAIN = '2026-03-02T10:00:00Z'
const NOW = Date.parse('2026-03-02T10:05:00Z')

const waiting = (reason: 'meta_unavailable' | 'meta_limit') => ({
  analysisWait: { reason, notBefore: null, try: null, tryMax: null },
})
const ended = { finishedAt: RAN, dismissedAt: null }
const partial = { jobs: 5, failed: [{ remoteId: 'x' }] }

const RUNS: Record<string, TicketExecution> = {
  'no run': runOf('idle'),
  'a run that was taken out of the queue': runOf('idle', { attempts: 1 }),
  'a run about to begin': runOf('queued'),
  'a run': runOf('running', { startedAt: RAN }),
  'a run in the queue': runOf('pending_capacity'),
  'a run that waits for Meta': runOf('pending_capacity', { queueReason: 'meta_unavailable' }),
  'a run at the Meta limit': runOf('pending_capacity', { queueReason: 'meta_limit' }),
  'a run that asks': runOf('waiting_input'),
  'a product to approve': runOf('waiting_review', { gate: 'product_samples' }),
  'key frames to approve': runOf('waiting_review', { gate: 'keyframes' }),
  'pictures to review': runOf('waiting_review', { gate: 'images' }),
  'videos to review': runOf('waiting_review', { gate: 'video' }),
  'a finished run': runOf('done', ended),
  'a run that failed in part': runOf('done', { ...ended, partial }),
  'a failed run': runOf('failed', ended),
  'a stopped run': runOf('cancelled', ended),
}

const REQUESTS: Record<string, [Partial<TicketRequest>, Partial<Plan>?]> = {
  'a request nobody has read': [{ analysisState: 'pending' }],
  'a request that waits for Meta': [{ analysisState: 'pending', ...waiting('meta_unavailable') }],
  'a request at the Meta limit': [{ analysisState: 'pending', ...waiting('meta_limit') }],
  'a request being read': [{ analysisState: 'analysing' }],
  'a question of the planner': [{ analysisState: 'waiting_input' }],
  'an answered request': [{}],
  'an old plan': [{}, { status: 'approved', createdAt: REQUESTED }],
  'a new plan': [{}, { createdAt: PLANNED_AGAIN }],
  'a new plan, approved': [{}, { createdAt: PLANNED_AGAIN, status: 'approved' }],
  'a failed planning': [{ analysisState: 'failed' }],
  'a stopped planning': [{ analysisState: 'cancelled' }],
}

/** What a part of the application tells the operator about a chat. */
type Told = 'you' | 'service' | 'failed' | 'over' | 'nothing'

const toldByStatus = ({ state, glyph }: TaskStatus): Told => {
  if (glyph === 'need') return 'you'
  if (glyph === 'failed') return 'failed'
  if (glyph === 'done') return 'over'
  return ['running', 'planning', 'queued'].includes(state) ? 'service' : 'nothing'
}

const BY_TONE = {
  amber: 'you',
  blue: 'service',
  red: 'failed',
  green: 'over',
  neutral: 'nothing',
} as const satisfies Record<string, Told>

const BY_STAGE: Partial<Record<TaskStage, Told>> = {
  question: 'you',
  review: 'you',
  'review-videos': 'you',
  partial: 'you',
  'plan-ready': 'you',
  making: 'service',
  planning: 'service',
  failed: 'failed',
  done: 'over',
  stopped: 'nothing',
}

/** What each part says about one chat. Parts that do not show the chat are omitted. */
function toldOf(snapshot: TicketSnapshot, isApprovedHere: boolean) {
  const record = isApprovedHere ? { ...EMPTY_TASK, approvedRequestId: 'r' } : EMPTY_TASK
  const card = summaryOfSnapshot(snapshot)
  const [tickets, records] = [{ a: card }, { a: record }]

  const [job] = jobsOf(workOfChats(tickets, records), { products: [], questions: {} }, NOW)
  const counts = generatingCounts(tickets, records, NOW)
  const [bell] = notificationRows({ tickets, unread: { a: 1 }, recentEvents: [] }, records, NOW)
  const { need, columns } = homeTickets(tickets, records)

  const places: Record<string, Told | undefined | false> = {
    list: toldByStatus(chatRowData(card, records).status),
    header: toldByStatus(taskStatus(snapshot, record)),
    panel:
      job &&
      (waitsForYou(job.status) || job.waitsAt !== null || job.issues !== null
        ? 'you'
        : isLiveStatus(job.status)
          ? 'service'
          : job.status === 'failed'
            ? 'failed'
            : 'over'),
    pill:
      (counts.toAnswer + counts.toReview > 0 && 'you') ||
      (counts.generating > 0 && 'service') ||
      (counts.failed > 0 && 'failed'),
    bell: bell && BY_TONE[bell.tone],
    home: (need.length > 0 && 'you') || (columns.done.length > 0 && 'over'),
    card: BY_STAGE[taskStage(card, false, record)],
  }
  return Object.fromEntries(Object.entries(places).filter(([, told]) => told))
}

const STATES = Object.entries(RUNS).flatMap(([run, execution]) =>
  Object.entries(REQUESTS).flatMap(([asked, [request, plan]]) =>
    [{}, { labels: ['plivan'], autoExecute: true }, { params: { media: 'video' } }].flatMap(
      (more, kind) =>
        [false, true].map((isApprovedHere) => {
          const snapshot = snapshotOf('a')
          const { gate: step } = execution
          const variants = step
            ? [variantOf('v', { step, media: step === 'images' ? 'image' : 'video' })]
            : []
          const isApproved = plan?.status === 'approved'
          return {
            name: `${run}, ${asked}, ${['chat', 'wizard', 'video chat'][kind]}${isApprovedHere ? ', approved here' : ''}`,
            isApprovedHere,
            snapshot: {
              ...snapshot,
              ticket: {
                ...cardOf('a', { execution, variants, ...more }),
                planApprovedAt: isApproved ? PLANNED_AGAIN : null,
              },
              requests: [requestOf({ createdAt: REQUESTED, ...request })],
              plans: plan ? [planOf(plan)] : [],
            },
          }
        }),
    ),
  ),
)

test('every place shows the same state of a chat, whatever its run and its planning do', () => {
  const contradictions = STATES.flatMap(({ name, snapshot, isApprovedHere }) => {
    const told = toldOf(snapshot, isApprovedHere)
    return new Set(Object.values(told)).size > 1 ? [{ name, ...told }] : []
  })
  expect(contradictions).toEqual([])
})

test('a chat that cannot go on without the operator is in the panel and in the pill', () => {
  const hidden = STATES.flatMap(({ name, snapshot, isApprovedHere }) => {
    const { list, panel, pill } = toldOf(snapshot, isApprovedHere)
    // The results of a partly failed round are in the Library, so its row disappears after a while.
    const isOver = snapshot.ticket.execution.status === 'done'
    return list === 'you' && !isOver && !(panel && pill) ? name : []
  })
  expect(hidden).toEqual([])
})

test('a chat waits for the operator as soon as one of its jobs does', () => {
  const job = cardOf('job', {
    parentRemoteId: 'remote-a',
    execution: runOf('pending_capacity', { queueReason: 'meta_limit' }),
  })
  const chat = cardOf('a', { remoteId: 'remote-a', execution: runOf('running') })
  const tickets = boardOf({ a: chat, job })
  expect(chatRowData(tickets.a ?? chat).status.state).toBe('metaLimit')
  expect(generatingCounts({ a: chat, job }, {}, NOW)).toMatchObject({ toAnswer: 1, generating: 0 })
})

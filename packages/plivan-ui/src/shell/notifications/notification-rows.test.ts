import { IDLE_EXECUTION, type TicketExecution } from '@plivan/contract/records/execution.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { VariantSchema } from '@plivan/contract/records/variant.ts'
import { expect, test } from 'vitest'
import { cardOf, eventOf } from '../../testing/records.ts'
import { notificationRows } from './notification-rows.ts'
import { noticeTarget, systemNotificationFor } from './system-notice.ts'

const AT = '2026-03-02T09:00:00Z'
const NOW = Date.parse(AT) + 60_000

const run = (more: Partial<TicketExecution>) => ({ execution: { ...IDLE_EXECUTION, ...more } })
const FAILED = run({ status: 'failed', failureCode: 'page_blocked', dismissedAt: null })
const PUT_AWAY = run({ status: 'failed', dismissedAt: AT })
const OLD_SERVER = run({ status: 'failed' })
const ADS = { params: { media: 'video' } }

/** Returns the rows of chat "a" after these events. */
function rowsOf(more: Partial<TicketSummary>, unread: number, types: string[] = []) {
  const events = types.map((type, place) => eventOf(place + 1, type, 'a'))
  const board = { tickets: { a: cardOf('a', more) }, unread: { a: unread }, recentEvents: events }
  return notificationRows(board, {}, NOW).map(({ id, route, opensPanel }) =>
    [id, route, opensPanel && 'panel'].filter(Boolean).join(' '),
  )
}

const ASKED = 'agent.asked'
const PLANNED = 'plan.proposed'
const ASKS = { needsInput: true }
test.each<[string, Partial<TicketSummary>, number, string[], string[]]>([
  ['nothing to tell', {}, 0, [ASKED], []],
  [
    'as many of its events as it has unread',
    ASKS,
    2,
    [ASKED, ASKED, ASKED, ASKED],
    ['event-4 /generate/a', 'event-3 /generate/a'],
  ],
  ['only events that are no news', {}, 2, [ASKED, 'execution.started', 'execution.queued'], []],
  ['its own doing', ASKS, 1, [ASKED, 'message.sent'], ['event-1 /generate/a']],
  ['unread news from before the start', {}, 3, [], ['ticket-a /generate/a']],
  [
    'been reviewed in the Library',
    run({ status: 'done' }),
    2,
    ['execution.waiting_review', 'execution.completed'],
    ['event-2 /generate/a'],
  ],
  ['a question that was answered elsewhere', {}, 1, [ASKED], []],
  ['a plan to approve', { planReady: true }, 1, [PLANNED], ['event-1 /generate/a']],
  [
    'a plan that starts by itself',
    { planReady: true, autoExecute: true, updatedAt: new Date().toISOString() },
    1,
    [PLANNED],
    [],
  ],
  ['been archived', { archivedAt: AT }, 2, [ASKED], []],
  ['failed', FAILED, 1, ['execution.failed'], ['failed-a /generate/a panel']],
  ['failed, which was read', FAILED, 0, [], ['failed-a /generate/a panel']],
  ['failed, which was put away', PUT_AWAY, 1, ['execution.failed'], []],
  [
    'failed at a server that knows no putting away',
    OLD_SERVER,
    1,
    ['execution.failed'],
    ['event-1 /generate/a panel'],
  ],
  ['failed outside a chat', { ...FAILED, ...ADS, labels: ['plivan'] }, 0, [], ['failed-a panel']],
])('the rows of a chat that has %s', (_what, more, unread, types, rows) => {
  expect(rowsOf(more, unread, types)).toEqual(rows)
})

const atGate = (step: 'video' | 'keyframes'): Partial<TicketSummary> => ({
  ...run({ status: 'waiting_review', gate: step }),
  variants: [
    VariantSchema.parse({
      id: 'v',
      ticketId: 'a',
      position: 0,
      name: 'A',
      media: 'video',
      step,
      version: 1,
      status: 'pending',
      concept: null,
      url: null,
      error: null,
      feedback: [],
      history: [],
      reviewedAt: null,
      reviewedByUserId: null,
      createdAt: AT,
      updatedAt: AT,
    }),
  ],
})

test.each([
  ['video', '/library/review/v'],
  ['keyframes', '/generate/a'],
] as const)(
  'a review of the step "%s" opens %s, from the bell and from a notice',
  (step, route) => {
    expect(rowsOf(atGate(step), 1, ['execution.waiting_review'])).toEqual([`event-1 ${route}`])
    const targetOf = (tickets: Record<string, TicketSummary>, ...types: string[]) => {
      const recentEvents = types.map((type, place) => eventOf(place + 1, type, 'a'))
      return noticeTarget('/generate/a', { tickets, recentEvents })
    }
    const tickets = { a: cardOf('a', atGate(step)) }
    expect(targetOf(tickets, 'execution.waiting_review', 'execution.progress')).toBe(route)
    expect(targetOf(tickets)).toBe(route)
    expect(targetOf(tickets, 'execution.waiting_review', 'agent.replied')).toBe('/generate/a')
    const jobs = [{ remoteId: 'remote-j', index: 1, label: '' }]
    const chat = cardOf('a', { ...atGate(step), variants: [], remoteId: 'remote-a', jobs })
    const job = { ...atGate(step), remoteId: 'remote-j', parentRemoteId: 'remote-a' }
    expect(targetOf({ a: chat, j: cardOf('j', job) }, 'execution.waiting_review')).toBe(route)
  },
)

test.each<[string, string, Partial<TicketSummary>, number, boolean]>([
  ['a question', ASKED, {}, 0, true],
  ['progress', 'execution.progress', {}, 0, false],
  ['a plan to approve', PLANNED, {}, 0, true],
  ['a plan that starts by itself', PLANNED, { autoExecute: true }, 0, false],
  ['a question from before a long sleep', ASKED, {}, 3 * 60 * 60_000, false],
  ['a question of an archived chat', ASKED, { archivedAt: AT }, 0, false],
])('whether %s causes a system notification: $4', (_what, type, more, age, told) => {
  const tickets = { a: cardOf('a', { ...more, number: 12, title: '' }) }
  const notice = systemNotificationFor(eventOf(1, type, 'a'), tickets, NOW + age)
  expect(notice?.title).toBe(told ? '#12 · Untitled chat' : undefined)
})

test('an event of a chat and its job gives one row, that of the chat if it has one', () => {
  const job = cardOf('j', { ...ASKS, parentId: 'a', parentRemoteId: 'remote-a' })
  const tickets = { a: cardOf('a', { number: 12, title: 'Mug' }), j: job }
  const events = [eventOf(1, ASKED, 'j'), eventOf(2, ASKED, 'a')]
  const rows = (unread: Record<string, number>) =>
    notificationRows({ tickets, unread, recentEvents: events }, {}, NOW).map(({ id }) => id)
  expect(rows({ a: 1, j: 1 })).toEqual(['event-2'])
  expect(rows({ j: 1 })).toEqual(['event-1'])
  expect(systemNotificationFor(eventOf(1, ASKED, 'j'), tickets, NOW)).toMatchObject({
    title: '#12 · Mug',
    tag: 'a',
    route: '/generate/a',
  })
})

test('a failed chat has one row for all its failed jobs, and none once it is dismissed', () => {
  const job = cardOf('j', { ...FAILED, parentId: 'a', parentRemoteId: 'remote-a' })
  const idsOf = (chat: Partial<TicketSummary>, unread = { j: 1 }) => {
    const tickets = { a: cardOf('a', chat), j: job }
    return notificationRows({ tickets, unread, recentEvents: [] }, {}, NOW).map(({ id }) => id)
  }
  expect(idsOf(FAILED)).toEqual(['failed-a'])
  expect(idsOf(PUT_AWAY)).toEqual([])
  expect(idsOf(run({ status: 'done' }))).toEqual(['ticket-j'])
  expect(idsOf(run({ status: 'done' }), { j: 0 })).toEqual([])
})

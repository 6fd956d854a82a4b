import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { cardOf } from '../../testing/records.ts'
import { runOf, variantOf } from '../../testing/ticket-parts.ts'
import { workOfChats } from '../../work/jobs/chat-work.ts'
import { jobsOf } from '../../work/jobs/job.ts'
import { findArrivals } from './arrivals.ts'

const AT = Date.parse(cardOf('a').createdAt)
const LATER = new Date(AT + 60_000).toISOString()

const boardOf = (cards: TicketSummary[], shownChat: string | null = null) => {
  const tickets = Object.fromEntries(cards.map((card) => [card.id, card]))
  const jobs = jobsOf(workOfChats(tickets), { products: [], questions: {} }, AT)
  return { tickets, jobs, shownChat }
}
const VIDEO = { params: { media: 'video' } }
const running = (id: string, more: Partial<TicketSummary> = {}) =>
  cardOf(id, { ...VIDEO, execution: runOf('running'), ...more })
const asking = cardOf('a', { needsInput: true })
const atVideos = {
  execution: runOf('waiting_review', { gate: 'video' }),
  variants: [variantOf('v')],
}

test('at the start, the panel only opens for running work that is not on the screen', () => {
  expect(findArrivals(boardOf([asking]), null).opens).toBe(false)
  expect(findArrivals(boardOf([running('a')], 'a'), null).opens).toBe(false)
  const both = boardOf([running('a'), running('b')], 'a')
  expect(findArrivals(both, null)).toMatchObject({ opens: true, row: 'b' })
})

test.each<[string, TicketSummary, TicketSummary, boolean]>([
  ['a run comes to need the operator', running('a'), asking, true],
  ['a run fails', running('a'), cardOf('a', { ...VIDEO, execution: runOf('failed') }), true],
  ['a run takes its next step', running('a', { planReady: true }), running('a'), false],
  ['a chat that was not listed starts to work', cardOf('a'), running('a'), true],
  ['nothing changed', asking, asking, false],
])('whether the panel opens when %s: %#', (_what, was, is, opens) => {
  const { seen } = findArrivals(boardOf([was]), null)
  expect(findArrivals(boardOf([is]), seen)).toMatchObject({ opens, row: opens ? 'a' : null })
  expect(findArrivals(boardOf([is], 'a'), seen).opens).toBe(false)
})

test('a new chat opens the panel over its own page, but an older one does not', () => {
  const { seen } = findArrivals(boardOf([cardOf('a')]), null)
  const fresh = boardOf([running('b', { createdAt: LATER })], 'b')
  expect(findArrivals(fresh, seen)).toMatchObject({ opens: true, justMade: 'b' })
  expect(findArrivals(boardOf([running('b')]), seen)).toMatchObject({
    opens: false,
    justMade: null,
  })
})

test('finished videos are announced once, including those of a job', () => {
  const chat = running('chat', { remoteId: 'remote' })
  const job = { parentRemoteId: 'remote', createdAt: LATER }
  const { seen } = findArrivals(boardOf([chat, running('job', job), running('a')]), null)
  const ready = boardOf([chat, cardOf('job', { ...job, ...atVideos }), cardOf('a', atVideos)])
  const arrivals = findArrivals(ready, seen)
  expect(arrivals).toMatchObject({ opens: true, fresh: ['a', 'job'] })
  expect(findArrivals(ready, arrivals.seen)).toMatchObject({ opens: false, fresh: [] })
  expect(findArrivals({ ...ready, shownChat: 'chat', jobs: [] }, seen)).toMatchObject({
    opens: false,
    fresh: ['job'],
  })
})

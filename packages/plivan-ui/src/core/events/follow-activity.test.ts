import { beforeEach, expect, test, vi } from 'vitest'
import { cardOf, eventOf, sessionOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { resetLocalState } from '../sign-out.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { onServerBack, subscribeCreditsChanges } from '../transport/server-news.ts'
import { STREAM_BACKOFF_MIN_MS, STREAM_BATCH_MS } from './event-times.ts'
import { followActivity } from './follow-activity.ts'

const state = usePlivan.getState
const eventMessage = (id: number) => ({
  kind: 'message' as const,
  id: String(id),
  event: 'message',
  data: JSON.stringify(eventOf(id, 'agent.replied', 'a')),
})

beforeEach(() => {
  vi.useFakeTimers()
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  return () => vi.useRealTimers()
})

test('the stream starts at the board’s cursor and continues after the last event', async () => {
  const streams = installServer(() => answer({ tickets: [cardOf('a')], cursor: 40 }))
  const credits = vi.fn<() => void>()
  const stopCredits = subscribeCreditsChanges(credits)
  const back = vi.fn<() => void>()
  const stopBack = onServerBack(back)
  // The cursor of another account, whose events are numbered separately.
  usePlivan.setState({ cursor: 90 })
  resetLocalState()
  const stop = followActivity()
  expect(streams).toHaveLength(0)
  await vi.advanceTimersByTimeAsync(0)
  expect(streams.map(({ cursor }) => cursor)).toEqual([40])

  streams[0]?.send({ kind: 'open' })
  streams[0]?.send(eventMessage(41))
  streams[0]?.send({ kind: 'closed', reason: 'Cut', retryInMs: null })
  expect(state()).toMatchObject({ stream: 'closed', cursor: 41 })
  expect(credits).not.toHaveBeenCalled()
  expect(back).not.toHaveBeenCalled()

  await vi.advanceTimersByTimeAsync(STREAM_BACKOFF_MIN_MS)
  streams[1]?.send({ kind: 'open' })
  expect(streams[1]?.cursor).toBe(41)
  expect(credits).toHaveBeenCalledOnce()
  expect(back).toHaveBeenCalledOnce()

  streams[1]?.send(eventMessage(42))
  stop()
  await vi.advanceTimersByTimeAsync(STREAM_BATCH_MS)
  expect(state()).toMatchObject({ stream: 'closed', cursor: 41 })
  stopCredits()
  stopBack()
})

test('a failed resync is repeated until it succeeds', async () => {
  let down = true
  const streams = installServer((request) => {
    if (request === 'GET /api/tickets') return answer({ tickets: [cardOf('old')], cursor: 90 })
    return down ? refusal(503, 'INTERNAL') : answer({ tickets: [cardOf('new')], cursor: 12 })
  })
  const stop = followActivity()
  await vi.advanceTimersByTimeAsync(0)
  streams[0]?.send({ kind: 'message', id: null, event: 'resync', data: '{}' })
  await vi.advanceTimersByTimeAsync(STREAM_BACKOFF_MIN_MS)
  expect(Object.keys(state().tickets)).toEqual(['old'])

  down = false
  await vi.advanceTimersByTimeAsync(2 * STREAM_BACKOFF_MIN_MS)
  expect(Object.keys(state().tickets)).toEqual(['new'])
  expect(state()).toMatchObject({ resyncs: 1, cursor: 12 })
  stop()
})

test('a ticket that changed before the stream began is read again', async () => {
  let boards = 0
  const requests: string[] = []
  const streams = installServer((request) => {
    requests.push(request)
    if (request !== 'GET /api/tickets') return answer(snapshotOf('a', 2))
    boards += 1
    return boards === 1
      ? refusal(500, 'INTERNAL')
      : answer({ tickets: [cardOf('a', { revision: 2 }), cardOf('b')], cursor: 40 })
  })
  usePlivan.setState({ cursor: 30, snapshots: { a: snapshotOf('a'), b: snapshotOf('b') } })
  const stop = followActivity()
  await vi.advanceTimersByTimeAsync(0)
  streams[0]?.send({ kind: 'open' })
  await vi.advanceTimersByTimeAsync(0)
  expect(state()).toMatchObject({ boardLoaded: true, boardError: null })
  expect(state().snapshots.a?.ticket.revision).toBe(2)
  // Other areas' stores, which the shared test process may have loaded, send requests too.
  const tickets = requests.filter((request) => request.startsWith('GET /api/tickets'))
  expect(tickets).toEqual(['GET /api/tickets', 'GET /api/tickets', 'GET /api/tickets/a'])
  stop()
})

test('if the network blocks only the stream, the board keeps open chats up to date', async () => {
  let revision = 1
  const streams = installServer((request) =>
    request === 'GET /api/tickets'
      ? answer({ tickets: [cardOf('a', { revision })], cursor: 40 })
      : answer(snapshotOf('a', revision)),
  )
  usePlivan.setState({ snapshots: { a: snapshotOf('a') } })
  const stop = followActivity()
  await vi.advanceTimersByTimeAsync(0)
  revision = 2
  streams[0]?.send({ kind: 'closed', reason: 'HTTP 403', retryInMs: STREAM_BACKOFF_MIN_MS })
  await vi.advanceTimersByTimeAsync(0)
  expect(state().snapshots.a?.ticket.revision).toBe(2)
  stop()
})

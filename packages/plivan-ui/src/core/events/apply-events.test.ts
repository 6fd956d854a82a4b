import { beforeEach, expect, test, vi } from 'vitest'
import { cardOf, eventOf, sessionOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { REFRESH_DEBOUNCE_MS, REFRESH_PAUSE_MAX_MS } from './event-times.ts'

const state = usePlivan.getState
let requests: string[] = []

beforeEach(() => {
  vi.useFakeTimers()
  requests = []
  installServer((request) => {
    // Other areas' stores, which the shared test process may have loaded, send requests too.
    if (request.startsWith('GET /api/tickets')) requests.push(request)
    return request === 'GET /api/tickets' || request === 'GET /api/events/snapshot'
      ? answer({ tickets: [cardOf('a')], cursor: 1 })
      : answer(snapshotOf('a', 2))
  })
  usePlivan.setState({
    session: sessionOf('ada'),
    sessionStatus: 'signed-in',
    boardLoaded: true,
    tickets: { a: cardOf('a') },
    snapshots: { a: snapshotOf('a') },
  })
  return () => vi.useRealTimers()
})

test('a burst of events causes one read of the board and one of each open ticket', async () => {
  for (let id = 1; id <= 10_000; id += 100) {
    state().applyEvents(
      Array.from({ length: 100 }, (_, at) => eventOf(id + at, 'agent.replied', at % 2 ? 'a' : 'b')),
    )
  }
  expect(state().unread).toEqual({ a: 5000, b: 5000 })
  expect(state().cursor).toBe(10_000)
  await vi.advanceTimersByTimeAsync(REFRESH_DEBOUNCE_MS)
  expect(requests.sort()).toEqual(['GET /api/tickets', 'GET /api/tickets/a'])
})

test('a progress event changes the shown line and does not read the board', async () => {
  state().applyEvents([
    eventOf(1, 'execution.progress', 'a', { progress: 'Drawing', step: '' }),
    eventOf(2, 'execution.progress', 'a', { progress: 7, step: 'cut' }),
  ])
  expect(state().tickets.a?.execution).toMatchObject({ progress: 'Drawing', step: null })
  expect(state().snapshots.a?.ticket.execution.progress).toBe('Drawing')
  expect(state().unread).toEqual({})
  await vi.advanceTimersByTimeAsync(REFRESH_DEBOUNCE_MS)
  expect(requests).toEqual(['GET /api/tickets/a'])
})

test('an event that is delivered twice counts once', () => {
  state().applyEvents([eventOf(4, 'agent.asked', 'a')])
  const changed = vi.fn<() => void>()
  const stop = usePlivan.subscribe(changed)
  state().applyEvents([eventOf(4, 'agent.asked', 'a')])
  stop()
  expect(changed).not.toHaveBeenCalled()
})

test('a deleted ticket is removed without a read', async () => {
  state().applyEvents([eventOf(1, 'agent.replied', 'a'), eventOf(2, 'ticket.deleted', 'a')])
  const { tickets, snapshots, unread } = state()
  expect([tickets, snapshots, unread]).toEqual([{}, {}, {}])
  await vi.advanceTimersByTimeAsync(REFRESH_DEBOUNCE_MS)
  expect(requests).toEqual([])
})

test('events after the end of the session are ignored, and planned reads are dropped', async () => {
  state().applyEvents([eventOf(1, 'agent.replied', 'a')])
  state().applyEvents([
    eventOf(2, 'execution.progress', 'a'),
    eventOf(3, 'session.ended'),
    eventOf(4, 'ticket.created', 'b'),
  ])
  expect(state()).toMatchObject({ sessionStatus: 'signed-out', sessionEnded: true, cursor: 3 })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(requests).toEqual([])
})

test('the pause after a slow read is longer', async () => {
  const slow = 2_000
  installServer(async (request) => {
    requests.push(request)
    await new Promise((done) => setTimeout(done, slow))
    return answer({ tickets: [], cursor: 1 })
  })
  usePlivan.setState({ snapshots: {} })
  state().applyEvents([eventOf(1, 'ticket.created', 'b')])
  await vi.advanceTimersByTimeAsync(REFRESH_DEBOUNCE_MS + slow)
  state().applyEvents([eventOf(2, 'ticket.created', 'c')])
  await vi.advanceTimersByTimeAsync(2 * slow)
  expect(requests).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(slow)
  expect(requests).toHaveLength(2)
})

test('the pause after a very slow read is limited, so a later event shows soon', async () => {
  installServer(async (request) => {
    requests.push(request)
    await new Promise((done) => setTimeout(done, 20_000))
    return answer({ tickets: [], cursor: 1 })
  })
  usePlivan.setState({ snapshots: {} })
  state().applyEvents([eventOf(1, 'ticket.created', 'b')])
  await vi.advanceTimersByTimeAsync(REFRESH_DEBOUNCE_MS + 20_000 + REFRESH_PAUSE_MAX_MS)
  state().applyEvents([eventOf(2, 'ticket.created', 'c')])
  await vi.advanceTimersByTimeAsync(REFRESH_DEBOUNCE_MS)
  expect(requests).toHaveLength(2)
})

test('the page follows a server that has restarted its event count', async () => {
  state().applyEvents([eventOf(1, 'agent.asked', 'a'), eventOf(90, 'agent.asked', 'a')])
  await state().resync()
  expect(state().cursor).toBe(1)
  state().applyEvents([eventOf(2, 'agent.asked', 'a'), eventOf(90, 'agent.asked', 'a')])
  expect(state().unread.a).toBe(2)
})

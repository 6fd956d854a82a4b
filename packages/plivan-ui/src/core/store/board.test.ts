import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import { cardOf, sessionOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { api } from '../api/api.ts'
import { resetLocalState } from '../sign-out.ts'
import { mergeBoard } from './merge-board.ts'
import { usePlivan } from './plivan-store.ts'

const state = usePlivan.getState
const boardOf = (...ids: string[]) => answer({ tickets: ids.map((id) => cardOf(id)), cursor: 5 })

beforeEach(() => usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' }))

test('the answer to a board read does not undo later changes', () => {
  const [same, older, deleted, marked] = [
    cardOf('same'),
    cardOf('older', { revision: 1 }),
    cardOf('deleted'),
    cardOf('marked', { unreadCount: 3 }),
  ]
  const asked = {
    tickets: { same, older, deleted, marked, gone: cardOf('gone') },
    unread: { marked: 3 },
  }
  const newer = cardOf('older', { revision: 2 })
  const made = cardOf('made')
  const now = {
    tickets: { same, older: newer, marked, gone: cardOf('gone'), made },
    unread: { marked: 0 },
  }

  const merged = mergeBoard(now, asked, [same, older, deleted, marked])
  expect(merged.tickets).toEqual({ same, older: newer, marked, made })
  expect(merged.unread.marked).toBe(0)
})

test('an unchanged board keeps the same records, so that nothing renders again', async () => {
  installServer(() => boardOf('a', 'b'))
  await state().loadBoard()
  const { tickets, unread } = state()
  await state().loadBoard()
  expect(state().tickets).toBe(tickets)
  expect(state().unread).toBe(unread)
})

test('the answer for an older filter is dropped, and a failed read keeps the cards', async () => {
  const first = deferred<PlivanResponse>()
  installServer((request) => (request.includes('member=ben') ? first.promise : boardOf('mine')))
  const overtaken = state().loadBoard({ member: 'ben' })
  await state().loadBoard({ member: 'ada' })
  first.resolve(boardOf('his'))
  await overtaken
  expect(Object.keys(state().tickets)).toEqual(['mine'])

  installServer(() => refusal(500, 'INTERNAL', 'Oh no'))
  await state().loadBoard()
  expect(state()).toMatchObject({ boardError: 'Oh no', cursor: 5, boardLoaded: true })
  expect(Object.keys(state().tickets)).toEqual(['mine'])
})

test('a long board that is still being checked at a sign-out is dropped', async () => {
  // Time passes so fast that the check pauses after every card.
  let time = 0
  vi.spyOn(performance, 'now').mockImplementation(() => (time += 100))
  installServer(() => boardOf(...Array.from({ length: 1000 }, (_, at) => `t${at}`)))
  const reading = api.events.snapshot()
  reading.catch(() => {})
  await new Promise((resolve) => setTimeout(resolve))
  resetLocalState()
  await expect(reading).rejects.toThrow('aborted')
})

test('callers that ask for the first board at the same time share a request', async () => {
  const requests: string[] = []
  installServer((request) => {
    // Other areas' stores, which the shared test process may have loaded, send requests too.
    if (request.startsWith('GET /api/tickets')) requests.push(request)
    return boardOf()
  })
  await Promise.all([state().loadBoard(), state().loadBoard({}), state().loadBoard()])
  expect(requests).toEqual(['GET /api/tickets'])
})

test('an older copy of a ticket changes only its unread count', async () => {
  state().upsertTicket(cardOf('a', { revision: 2 }))
  state().setSnapshot(snapshotOf('a', 3))
  expect(state().tickets.a?.revision).toBe(3)
  state().setSnapshot(snapshotOf('a', 2, 4))
  expect(state().snapshots.a?.ticket.revision).toBe(3)
  expect(state().unread.a).toBe(4)

  installServer(() => refusal(404, 'NOT_FOUND'))
  expect(await state().loadTicket('a')).toBeNull()
  const { tickets, snapshots, unread } = state()
  expect([tickets, snapshots, unread]).toEqual([{}, {}, {}])
})

test('the answer to a ticket read does not undo later changes', async () => {
  const read = deferred<PlivanResponse>()
  installServer((request) => (request === 'GET /api/tickets/a' ? read.promise : answer({})))
  usePlivan.setState({ tickets: { a: cardOf('a') }, unread: { a: 3 } })
  const loaded = state().loadTicket('a')
  await state().markRead('a')
  read.resolve(answer(snapshotOf('a', 1, 3)))
  await loaded
  expect(state().unread.a).toBe(0)

  state().upsertTicket(cardOf('a', { revision: 5 }))
  state().upsertTicket(cardOf('a', { revision: 4, unreadCount: 9 }))
  expect([state().tickets.a?.revision, state().unread.a]).toEqual([5, 0])
})

test('a ticket that refuses an action because it has changed is read again', async () => {
  usePlivan.setState({ snapshots: { a: snapshotOf('a', 1) } })
  installServer((request) =>
    request.startsWith('POST') ? refusal(409, 'CONFLICT') : answer(snapshotOf('a', 2)),
  )
  await expect(api.tickets.approvePlan('a')).rejects.toThrow('Refused')
  await expect.poll(() => state().snapshots.a?.ticket.revision).toBe(2)
})

test('callers that need the same ticket share a request, and do not repeat a failed one', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const requests: string[] = []
  const answers = [refusal(500, 'INTERNAL'), answer(snapshotOf('a'))]
  installServer((request) => {
    requests.push(request)
    return answers.shift() ?? answer(snapshotOf('a'))
  })
  const read = () => state().readTicketOnce('a')
  await Promise.all([read(), read()])
  expect(requests).toHaveLength(1)
  await read()
  expect(requests).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(1000)
  await read()
  expect(requests).toHaveLength(2)
  expect(state().snapshots.a).toBeDefined()
})

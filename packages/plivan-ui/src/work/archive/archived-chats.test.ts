import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { afterEach, expect, test, vi } from 'vitest'
import { REFRESH_DEBOUNCE_MS } from '../../core/events/event-times.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { deferred } from '../../testing/deferred.ts'
import { cardOf, eventOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { requestOf, runOf } from '../../testing/ticket-parts.ts'
import { archiveStops, restoreChat } from './archive-actions.ts'
import { putArchived, loadArchivedOf, useArchivedStore } from './archived-chats.ts'

afterEach(() => void vi.useRealTimers())

const shelved = (id: string, more: Partial<TicketSummary> = {}) =>
  cardOf(id, { archivedAt: '2026-03-02T09:00:00Z', ...more })
const listOf = (...tickets: TicketSummary[]) => answer({ tickets, cursor: 1 })
const held = () => {
  const { status, chats, rows } = useArchivedStore.getState()
  return [status, chats.map(({ id }) => id), rows.length]
}

test('the archive of the last chosen member is shown, even if another is late', async () => {
  const slow = deferred<PlivanResponse>()
  const job = shelved('job', { parentRemoteId: 'remote-of-ben' })
  installServer((request) =>
    request.includes('member=ada') ? slow.promise : listOf(shelved('of-ben'), job, cardOf('open')),
  )
  const first = loadArchivedOf('ada')
  await loadArchivedOf('ben')
  slow.resolve(listOf(shelved('of-ada')))
  await first
  expect(held()).toEqual(['ready', ['of-ben'], 2])
})

test('a chat that is archived while the list is loading appears in the list', async () => {
  const answers = [deferred<PlivanResponse>(), deferred<PlivanResponse>()]
  let reads = 0
  installServer(() => answers[reads++]?.promise ?? refusal(500, 'INTERNAL'))
  const reading = loadArchivedOf(undefined)
  await expect.poll(() => reads).toBe(1)
  putArchived(shelved('new'))
  answers[0]?.resolve(listOf())
  answers[1]?.resolve(listOf(shelved('new')))
  await reading
  expect(held()).toEqual(['ready', ['new'], 1])

  // A failed refresh leaves the list as it is.
  await loadArchivedOf(undefined, { force: true })
  expect(held()).toEqual(['ready', ['new'], 1])
})

test('changes made in other windows reach an open archive', async () => {
  vi.useFakeTimers()
  const reads = vi.fn<() => PlivanResponse>(() => listOf(shelved('a'), shelved('b')))
  installServer(reads)
  const tell = (id: number, type: string) => {
    const { recentEvents } = usePlivan.getState()
    usePlivan.setState({ recentEvents: [...recentEvents, eventOf(id, type, 'a')] })
  }
  tell(1, 'ticket.archived')
  await vi.advanceTimersByTimeAsync(REFRESH_DEBOUNCE_MS)
  expect(reads).not.toHaveBeenCalled()

  await loadArchivedOf(undefined)
  tell(2, 'ticket.deleted')
  expect(held()).toEqual(['ready', ['b'], 1])
  tell(3, 'ticket.restored')
  tell(4, 'ticket.archived')
  await vi.advanceTimersByTimeAsync(REFRESH_DEBOUNCE_MS)
  expect(reads).toHaveBeenCalledTimes(2)
})

test.each([
  ['waiting_review', 'ready', 'review'],
  ['running', 'ready', 'working'],
  ['done', 'analysing', 'working'],
  ['done', 'ready', null],
] as const)(
  'archiving a %s chat whose planning is %s asks first: %s',
  (status, analysisState, why) => {
    const request = requestOf({ analysisState })
    expect(archiveStops({ execution: runOf(status) }, request)).toBe(why)
  },
)

test('a restored chat returns to the board, and is removed from the archive', async () => {
  const chat = shelved('a', { revision: 4 })
  putArchived(chat)
  putArchived(shelved('job', { parentId: 'a', parentRemoteId: 'remote-a' }))
  usePlivan.setState({ snapshots: { a: { ...snapshotOf('a'), ticket: chat } } })
  const requests: unknown[] = []
  installServer((request, body) => {
    requests.push([request, body])
    return answer(cardOf('a', { revision: 5 }))
  })
  expect(await restoreChat(chat)).toBe(true)
  expect(requests).toEqual([['POST /api/tickets/a/restore', { revision: 4 }]])
  const { tickets, snapshots } = usePlivan.getState()
  expect([tickets.a?.archivedAt, snapshots.a?.ticket.archivedAt]).toEqual([null, null])
  expect(tickets.job?.archivedAt).toBeNull()
  expect(useArchivedStore.getState().rows).toEqual([])
})

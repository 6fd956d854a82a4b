import { beforeEach, expect, test, vi } from 'vitest'
import { createStore } from 'zustand/vanilla'
import { sessionOf, snapshotOf } from '../../testing/records.ts'
import { installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { PlivanApiError } from '../errors/api-error.ts'
import { resetLocalState } from '../sign-out.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { emitServerBack } from '../transport/server-news.ts'
import { createQuerySource, queryClient, refetchQuery } from './query-client.ts'
import { createStoreRead, type ReadState, UNREAD } from './store-read.ts'

beforeEach(() => {
  vi.useFakeTimers()
  return () => vi.useRealTimers()
})

const failure = new PlivanApiError('INTERNAL', 500, 'Out of order')

test.each([
  [500, 'INTERNAL', [1, 2, 4, 8, 16, 32]],
  // The server counts these requests, so retrying early would make it worse.
  [429, 'RATE_LIMITED', [30]],
  [403, 'FORBIDDEN', []],
  [404, 'NOT_FOUND', []],
])(
  'an open chat whose read fails with %i %s is read again after %j seconds',
  async (status, code, seconds) => {
    const began = Date.now()
    const reads: number[] = []
    installServer((request) => {
      if (request === 'GET /api/tickets/a') reads.push(Math.round((Date.now() - began) / 1000))
      return refusal(status, code)
    })
    usePlivan.setState({
      session: sessionOf('ada'),
      sessionStatus: 'signed-in',
      snapshots: { a: snapshotOf('a') },
    })
    await usePlivan
      .getState()
      .loadTicket('a')
      .catch(() => {})
    await vi.advanceTimersByTimeAsync(59_000)
    expect(reads).toEqual([0, ...seconds])

    if (seconds.length === 0) return
    emitServerBack()
    await vi.advanceTimersByTimeAsync(0)
    expect(reads).toHaveLength(seconds.length + 2)
    resetLocalState()
    await vi.advanceTimersByTimeAsync(600_000)
    expect(reads).toHaveLength(seconds.length + 2)
  },
)

test('a failed refresh of a store is repeated until it succeeds, but not after a sign-out', async () => {
  const answers = [{ balance: 5 }, failure, failure, { balance: 3 }, failure]
  const store = createStore<ReadState & { balance: number }>(() => ({ ...UNREAD, balance: 0 }))
  const credits = createStoreRead(store, async () => {
    const answer = answers.shift()
    if (!answer || answer instanceof Error) throw answer ?? failure
    return answer
  })
  await credits.load()
  await credits.refresh()
  expect(store.getState()).toMatchObject({ status: 'ready', balance: 5 })
  await vi.advanceTimersByTimeAsync(2000)
  expect(store.getState()).toMatchObject({ status: 'ready', balance: 3, error: null })

  await credits.refresh()
  expect(answers).toHaveLength(0)
  resetLocalState()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(store.getState().status).toBe('idle')
})

test('a failed refresh of a query is repeated for as long as a page shows it', async () => {
  const read = vi
    .fn<() => Promise<string>>()
    .mockResolvedValueOnce('old')
    .mockRejectedValue(failure)
  const plan = { queryKey: ['plan'], queryFn: read }
  const source = createQuerySource(plan)
  const close = source.subscribe(() => {})
  await vi.advanceTimersByTimeAsync(0)
  await refetchQuery(plan)
  expect(source.getState()?.data).toBe('old')
  await vi.advanceTimersByTimeAsync(1000)
  expect(read).toHaveBeenCalledTimes(3)
  read.mockResolvedValueOnce('new')
  await vi.advanceTimersByTimeAsync(2000)
  expect(source.getState()?.data).toBe('new')

  await refetchQuery(plan)
  close()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(read).toHaveBeenCalledTimes(5)
  queryClient.clear()
})

test('a failed first read is repeated too, and shows its error until one succeeds', async () => {
  const store = createStore<ReadState & { balance: number }>(() => ({ ...UNREAD, balance: 0 }))
  const answers = [failure, failure, { balance: 5 }]
  const read = vi.fn<() => Promise<{ balance: number }>>(async () => {
    const answer = answers.shift()
    if (!answer || answer instanceof Error) throw answer ?? failure
    return answer
  })
  const credits = createStoreRead(store, read)
  const shown: string[] = []
  store.subscribe(({ status }) => shown.push(status))
  const plan = { queryKey: ['balance'], queryFn: read }
  const source = createQuerySource(plan)

  await credits.load()
  await vi.advanceTimersByTimeAsync(3000)
  expect(store.getState()).toMatchObject({ status: 'ready', balance: 5 })
  expect(shown).toEqual(['loading', 'error', 'error', 'ready'])

  answers.push(failure, failure, { balance: 3 })
  const close = source.subscribe(() => shown.push(source.getState()?.status ?? ''))
  shown.length = 0
  await vi.advanceTimersByTimeAsync(3000)
  expect(source.getState()?.data).toEqual({ balance: 3 })
  expect(shown.slice(shown.indexOf('error'))).not.toContain('pending')
  close()
  queryClient.clear()
})

test('"Try again" shows the loading state, even while a quiet retry is running', async () => {
  const store = createStore<ReadState>(() => UNREAD)
  const read = vi
    .fn<() => Promise<object>>()
    .mockRejectedValueOnce(failure)
    .mockReturnValueOnce(new Promise(() => {}))
  const { load } = createStoreRead(store, read)
  await load()
  await vi.advanceTimersByTimeAsync(1000)
  expect(read).toHaveBeenCalledTimes(2)
  expect(store.getState().status).toBe('error')
  void load()
  expect(store.getState().status).toBe('loading')
  expect(read).toHaveBeenCalledTimes(2)
})

import { expect, test, vi } from 'vitest'
import { createStore } from 'zustand/vanilla'
import { deferred } from '../../testing/deferred.ts'
import { PlivanApiError } from '../errors/api-error.ts'
import { resetLocalState } from '../sign-out.ts'
import { emitServerBack } from '../transport/server-news.ts'
import { createStoreRead, type ReadState, UNREAD } from './store-read.ts'

interface Shelf extends ReadState {
  books: string[]
}

/** A store whose requests the test answers one by one. */
function shelf() {
  const requests: ReturnType<typeof deferred<Partial<Shelf>>>[] = []
  const request = vi.fn<(signal: AbortSignal) => Promise<Partial<Shelf>>>(() => {
    const answer = deferred<Partial<Shelf>>()
    requests.push(answer)
    return answer.promise
  })
  const store = createStore<Shelf>(() => ({ ...UNREAD, books: [] }))
  const answer = (at: number, ...books: string[]) => requests[at]?.resolve({ books })
  return { store, requests, request, answer, read: createStoreRead(store, request) }
}

test('callers share a running request, and loaded data is not read again', async () => {
  const { store, request, answer, read } = shelf()
  const loaded = Promise.all([read.load(), read.refresh(), read.load()])
  expect(store.getState().status).toBe('loading')
  answer(0, 'a')
  await loaded
  await read.load()
  expect(request).toHaveBeenCalledOnce()
  expect(store.getState()).toEqual({ status: 'ready', error: null, books: ['a'] })
})

test('forced reads share one more request after the running one', async () => {
  const { store, request, answer, read } = shelf()
  const first = read.load()
  const forced = Promise.all([read.load({ force: true }), read.load({ force: true })])
  answer(0)
  await first
  expect(store.getState().books).toEqual([])
  await expect.poll(() => request.mock.calls.length).toBe(2)
  answer(1, 'made meanwhile')
  await forced
  expect(store.getState().books).toEqual(['made meanwhile'])
  expect(request).toHaveBeenCalledTimes(2)
})

test('an older answer does not undo a change that was made here', async () => {
  const { store, request, answer, read } = shelf()
  const loaded = read.load()
  read.change(({ books }) => ({ books: [...books, 'added'] }))
  expect(request.mock.calls[0]?.[0].aborted).toBe(true)
  answer(0)
  answer(1, 'added', 'older')
  await loaded
  expect(store.getState().books).toEqual(['added', 'older'])
})

test('a failed read stores its message and keeps the data', async () => {
  const { store, requests, answer, read } = shelf()
  const first = read.load()
  requests[0]?.reject(new PlivanApiError('INTERNAL', 500, 'Out of order'))
  await first
  const failure = { error: 'Out of order', errorCode: 'INTERNAL' }
  expect(store.getState()).toEqual({ status: 'error', ...failure, books: [] })

  const second = read.load()
  answer(1, 'a')
  await second
  const third = read.refresh()
  expect(store.getState()).toEqual({ status: 'ready', error: null, books: ['a'] })
  requests[2]?.reject(new Error('Out of order'))
  await third
  expect(store.getState()).toEqual({ status: 'ready', error: 'Out of order', books: ['a'] })
})

test('a failed read is repeated when the server is back', async () => {
  const { store, requests, request, answer, read } = shelf()
  emitServerBack()
  expect(request).not.toHaveBeenCalled()
  const first = read.load()
  requests[0]?.reject(new Error('Away'))
  await first
  emitServerBack()
  await expect.poll(() => requests.length).toBe(2)
  expect(store.getState()).toMatchObject({ status: 'error', error: 'Away' })
  answer(1, 'a')
  await expect.poll(() => store.getState().books).toEqual(['a'])
})

test('a sign-out empties the store and drops late answers and waiting reads', async () => {
  const { store, request, answer, read } = shelf()
  const waiting = Promise.all([read.load(), read.load({ force: true })])
  resetLocalState()
  await waiting
  answer(0, 'of the former user')
  await Promise.resolve()
  expect(store.getState()).toEqual({ ...UNREAD, books: [] })
  expect(request).toHaveBeenCalledOnce()
})

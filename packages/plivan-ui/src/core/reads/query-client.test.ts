import { focusManager } from '@tanstack/react-query'
import { beforeEach, expect, test, vi } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import { resetLocalState } from '../sign-out.ts'
import { emitServerBack } from '../transport/server-news.ts'
import { createQuerySource, keepQuery, queryClient, refetchQuery } from './query-client.ts'

let requests: ReturnType<typeof deferred<string>>[] = []
const shelf = keepQuery({
  queryKey: ['shelf'],
  queryFn: ({ signal }: { signal: AbortSignal }) => {
    const answer = deferred<string>()
    signal.addEventListener('abort', () => answer.reject(signal.reason))
    requests.push(answer)
    return answer.promise
  },
})
const source = createQuerySource(shelf)
const held = () => source.getState()?.data

beforeEach(() => {
  requests = []
})

test('of two reads the later one counts, whichever answers last', async () => {
  const first = queryClient.fetchQuery(shelf)
  const later = refetchQuery(shelf)
  requests[1]?.resolve('new')
  requests[0]?.resolve('old')
  await later
  expect([held(), await first]).toEqual(['new', 'new'])

  const failing = refetchQuery(shelf)
  requests[2]?.reject(new Error('Out of order'))
  await failing
  expect(source.getState()).toMatchObject({ data: 'new', error: { message: 'Out of order' } })
})

test('a read that an action waits for continues after the last page has closed', async () => {
  const close = source.subscribe(() => {})
  requests[0]?.resolve('before')
  await expect.poll(held).toBe('before')
  const reading = refetchQuery(shelf)
  close()
  requests[1]?.resolve('after')
  await reading
  expect(held()).toBe('after')
})

test('a source does not read a query that is not enabled', () => {
  const quiet = { ...shelf, enabled: false }
  const close = createQuerySource(quiet).subscribe(() => {})
  expect(requests).toEqual([])
  close()
})

test('old data is read again on a return to the window, and a sign-out removes it', async () => {
  const listener = vi.fn<() => void>()
  const close = source.subscribe(listener)
  requests[0]?.resolve('a')
  await expect.poll(held).toBe('a')
  focusManager.onFocus()
  await Promise.resolve()
  expect(requests).toHaveLength(1)

  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 120_000)
  focusManager.onFocus()
  await expect.poll(() => requests.length).toBe(2)
  listener.mockClear()
  resetLocalState()
  requests[1]?.resolve('of the former user')
  await expect.poll(() => listener.mock.calls.length).toBeGreaterThan(0)
  expect(held()).toBeUndefined()
  close()
})

test('only failed reads are repeated when the server is back', async () => {
  const close = source.subscribe(() => {})
  requests[0]?.reject(new Error('Away'))
  await expect.poll(() => source.getState()?.status).toBe('error')
  emitServerBack()
  await expect.poll(() => requests.length).toBe(2)
  expect(source.getState()?.status).toBe('error')
  requests[1]?.resolve('a')
  await expect.poll(held).toBe('a')
  emitServerBack()
  await new Promise((resolve) => setTimeout(resolve))
  expect(requests).toHaveLength(2)
  close()
})

import { afterEach, expect, test, vi } from 'vitest'
import { createRefreshQueue, type Refresh } from './refresh-queue.ts'

afterEach(() => void vi.useRealTimers())

test('what could not be read is read again without another event, at longer and longer pauses', async () => {
  vi.useFakeTimers()
  const asked: Refresh[] = []
  const queue = createRefreshQueue(async (wanted) => {
    asked.push(wanted)
    return asked.length < 4 ? { board: false, tickets: ['a'] } : { board: false, tickets: [] }
  })
  queue.add({ board: true, tickets: ['a', 'b'] })
  await vi.advanceTimersByTimeAsync(1000)
  expect(asked).toEqual([{ board: true, tickets: ['a', 'b'] }])
  await vi.advanceTimersByTimeAsync(1000)
  expect(asked.slice(1)).toEqual([{ board: false, tickets: ['a'] }])
  // An event does not wait for the pause to end, and takes along what is missing.
  queue.add({ board: false, tickets: ['c'] })
  await vi.advanceTimersByTimeAsync(500)
  expect(asked.slice(2)).toEqual([{ board: false, tickets: ['a', 'c'] }])
  await vi.advanceTimersByTimeAsync(60_000)
  expect(asked).toHaveLength(4)
})

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { subscribeWith } from './now.ts'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('subscribers with the same period share one timer, which stops with the last of them', () => {
  const ticks = [0, 0, 0]
  const leave = [1000, 1000, 15_000].map((period, index) =>
    subscribeWith(period)(() => {
      ticks[index] = (ticks[index] ?? 0) + 1
    }),
  )
  expect(vi.getTimerCount()).toBe(2)
  vi.advanceTimersByTime(15_000)
  expect(ticks).toEqual([15, 15, 1])

  for (const stop of leave) stop()
  expect(vi.getTimerCount()).toBe(0)
  expect(subscribeWith(1000)).toBe(subscribeWith(1000))
})

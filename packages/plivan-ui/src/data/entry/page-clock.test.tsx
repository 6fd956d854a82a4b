import { expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { HOUR } from '../../lib/times.ts'
import { mockNow, useTickingClock } from './page-clock.ts'

test('an open page notices that a new day has begun', async () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 24, 23, 30) })
  const { act } = await renderHook(useTickingClock)
  expect(mockNow().getDate()).toBe(24)
  await act(() => vi.advanceTimersByTimeAsync(HOUR))
  expect(mockNow().getDate()).toBe(25)
  vi.useRealTimers()
})

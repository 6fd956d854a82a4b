import { expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { MINUTE } from '../../lib/times.ts'
import { graceDeadlineOf, useSubscriptionRecheck } from './use-subscription-recheck.ts'

test('the session is read again when a grace period has ended', async () => {
  vi.useFakeTimers()
  const refreshSession = vi.fn<() => Promise<void>>(async () => {})
  usePlivan.setState({ refreshSession })
  const deadline = Date.now() + 10 * MINUTE
  const { result, act } = await renderHook(() => useSubscriptionRecheck(true, deadline))

  await act(() => vi.advanceTimersByTimeAsync(10 * MINUTE))
  expect(refreshSession).not.toHaveBeenCalled()
  expect(result.current).toBeLessThan(deadline)
  await act(() => vi.advanceTimersByTimeAsync(2000))
  expect(refreshSession).toHaveBeenCalledOnce()
  expect(result.current).toBeGreaterThan(deadline)
  vi.useRealTimers()
})

test('an invalid end of a grace period is ignored', () => {
  expect(graceDeadlineOf({ status: 'past_due', graceUntil: 'soon' })).toBeNull()
})

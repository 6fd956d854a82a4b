import { expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { eventOf } from '../../testing/records.ts'
import { useLibraryLiveRefresh } from './live-refresh.ts'

test('the Library keeps refreshing after the server has restarted its event count', async () => {
  const refresh = vi.fn<() => void>()
  const tell = (id: number) => {
    const { recentEvents } = usePlivan.getState()
    usePlivan.setState({ recentEvents: [...recentEvents, eventOf(id, 'execution.started', 'a')] })
  }
  tell(900)
  await renderHook(() => useLibraryLiveRefresh(refresh, () => 0))
  tell(2)
  await expect.poll(() => refresh.mock.calls.length).toBe(1)
})

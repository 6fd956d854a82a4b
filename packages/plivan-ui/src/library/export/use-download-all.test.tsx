import { expect, test, vi } from 'vitest'
import { render, renderHook } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { leavePage } from '../../core/leave-guard.ts'
import { Toaster } from '../../kit/layers/toaster.tsx'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { useDownloadAll } from './use-download-all.ts'

test('a notification does not stop a download, and leaving the page reports what was saved', async () => {
  const fetched = [Promise.resolve(new Uint8Array([1])), deferred<Uint8Array>().promise]
  const downloadBytes = async () => fetched.shift() ?? new Uint8Array()
  installServer(() => refusal(404, 'NOT_FOUND'), { downloadBytes })
  await render(<Toaster />)
  const { result, act, unmount } = await renderHook(() => useDownloadAll())
  const items = ['a', 'b'].map((id) => libraryItemOf(id))
  await act(() => result.current.open({ method: 'selection', items }))
  await act(() => result.current.start({ folder: 'Autumn', folders: 'none', place: null }))
  await expect.poll(() => result.current.state).toMatchObject({ phase: 'downloading', done: 1 })
  const openNotification = vi.fn<() => void>()
  leavePage(openNotification)
  expect(openNotification).not.toHaveBeenCalled()
  await unmount()
  await expect.element(page.getByText(/stopped after 1 of 2 files/)).toBeVisible()
})

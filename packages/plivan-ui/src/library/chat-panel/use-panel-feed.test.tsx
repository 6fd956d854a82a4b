import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { libraryItemOf } from '../../testing/library-items.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { useLibraryView } from '../entry/library-view.ts'
import { usePanelFeed } from './use-panel-feed.ts'

test('an open video shows its result even if it finished while the list was being read', async () => {
  const reads: ((item: LibraryItem) => void)[] = []
  installServer(
    () =>
      new Promise((resolve) => {
        reads.push((item) =>
          resolve(answer({ items: [item], hasNextPage: false, endCursor: null })),
        )
      }),
  )
  const isRead = (count: number) => expect.poll(() => reads.length).toBe(count)
  const coming = libraryItemOf('a', { verdict: 'rendering' })
  useLibraryView.getState().open(coming)
  const { rerender } = await renderHook((made?: string) =>
    usePanelFeed({ type: 'all' }, made ?? ''),
  )
  await isRead(1)
  await rerender('made')
  reads[0]?.(coming)
  await isRead(2)
  reads[1]?.(libraryItemOf('a'))
  await expect.poll(() => useLibraryView.getState().item?.verdict).toBe('approved')
})

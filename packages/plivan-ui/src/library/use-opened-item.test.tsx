import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { libraryItemOf } from '../testing/library-items.ts'
import { useRename } from './rename/rename-item.ts'
import { useOpenedItem } from './use-opened-item.ts'

const first = libraryItemOf('a', { name: 'Lamp' })

test('an open item keeps its newest copy when the list drops it', async () => {
  const { result, rerender, act } = await renderHook(
    (items: readonly LibraryItem[] = [first]) => useOpenedItem('search=lamp', items),
    { wrapper: MemoryRouter },
  )
  const name = () => result.current.opened?.name
  await act(() => result.current.setOpened(first))
  await rerender([{ ...first, name: 'Candle' }])
  await rerender([])
  expect(name()).toBe('Candle')

  await act(() => useRename.setState({ renamed: { ...first, name: 'Vase' } }))
  expect(name()).toBe('Vase')
  await act(() => result.current.change(libraryItemOf('b', { name: 'Another' })))
  expect(name()).toBe('Vase')
  await act(() => result.current.change({ ...first, name: 'Mug' }))
  expect(name()).toBe('Mug')
})

import type { PropsWithChildren } from 'react'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { ROUTES } from '../../core/routes.ts'
import { resetLocalState } from '../../core/sign-out.ts'
import { userKey } from '../../core/storage/user-keys.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { deferred } from '../../testing/deferred.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { LIBRARY_CREATED_BY_KEY } from '../library-constants.ts'
import { NO_FILTER } from './library-filter.ts'
import { useLibraryCreatedBy } from './member-choices.ts'
import { rememberLibraryFilter } from './stored-filter.ts'
import { useLibraryFilter } from './use-library-filter.ts'

test('the filter by creator follows the last choice, on whatever computer it was made', async () => {
  usePlivan.setState({ session: sessionOf('mara'), sessionStatus: 'signed-in' })
  localStorage.setItem(userKey('mara', 'library-created-by'), '["me"]')
  const slot = deferred<void>()
  installServer(async (request) => {
    await slot.promise
    const entry = { key: LIBRARY_CREATED_BY_KEY, value: { by: [] } }
    return answer(request.startsWith('GET') ? { entries: [entry] } : entry)
  })
  const { result, act } = await renderHook(
    () => {
      const creators = useLibraryCreatedBy()
      return { creators, ...useLibraryFilter(creators.by) }
    },
    { wrapper: MemoryRouter },
  )
  const shown = () => result.current.filter.createdBy
  await expect.poll(shown).toEqual(['me'])
  slot.resolve()
  await expect.poll(shown).toBeNull()
  expect(localStorage.getItem(userKey('mara', 'library-created-by'))).toBe('[]')

  await act(() => result.current.update({ createdBy: ['ben'] }))
  await expect.poll(shown).toEqual(['ben'])
})

test('the creatives of a member who has left the team are no longer asked for', async () => {
  resetLocalState()
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  const value = { by: ['me', 'ben', 'jonas'] }
  const members = ['ada', 'ben'].map((id) => ({ id, name: id, email: `${id}@fern.example` }))
  installServer((request) =>
    answer(
      request.startsWith('GET /api/state')
        ? { entries: [{ key: LIBRARY_CREATED_BY_KEY, value }] }
        : { members },
    ),
  )
  const { result } = await renderHook(() => useLibraryCreatedBy())
  await expect.poll(() => result.current.by).toEqual(['me', 'ben'])
})

test('a link to the whole Library ignores the filters of the last visit', async () => {
  usePlivan.setState({ session: sessionOf('mara'), sessionStatus: 'signed-in' })
  useProductsStore.setState({ status: 'ready' })
  rememberLibraryFilter({ ...NO_FILTER, type: 'image', status: ['ready'] })
  const filterAt = async (address: string) => {
    const wrapper = ({ children }: PropsWithChildren) => (
      <MemoryRouter initialEntries={[address]}>{children}</MemoryRouter>
    )
    const { result } = await renderHook(() => useLibraryFilter(['ben']), { wrapper })
    return result.current.filter
  }
  expect(await filterAt(ROUTES.library)).toMatchObject({ type: 'image', createdBy: ['ben'] })
  expect(await filterAt(ROUTES.libraryWhole)).toEqual({ ...NO_FILTER, createdBy: [] })
})

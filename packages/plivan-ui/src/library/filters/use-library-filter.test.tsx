import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { userKey } from '../../core/storage/user-keys.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { deferred } from '../../testing/deferred.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { LIBRARY_CREATED_BY_KEY } from '../library-constants.ts'
import { useLibraryCreatedBy } from './member-choices.ts'
import { useLibraryFilter } from './use-library-filter.ts'

test('whose creatives show follows what was chosen last, on whatever computer', async () => {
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

import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { userKey } from '../../core/storage/user-keys.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { sessionOf } from '../../testing/records.ts'
import { useEditPictures } from './use-edit-pictures.ts'

test('after a restart, an unsent change request still has its uploaded pictures', async () => {
  const logo = { key: 1, name: 'logo.png', preview: 'blob:1', state: { phase: 'done' } }
  const mug = { key: 2, name: 'mug.png', preview: 'blob:2', state: { phase: 'uploading' } }
  const kept = { film: [{ ...logo, uploadId: 'u' }, mug] }
  localStorage.setItem(userKey('ada', 'library-change-pictures'), JSON.stringify(kept))
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  const { result } = await renderHook(() => useEditPictures('film'))
  expect(result.current.pictures).toMatchObject([{ name: 'logo.png', uploadId: 'u' }])
})

import { expect, test, vi } from 'vitest'
import { deferred } from '../../../testing/deferred.ts'
import { answer, installServer } from '../../../testing/stand-in-bridge.ts'
import { composeFiles } from '../../entry/compose-store.ts'
import { isProductDraft } from '../drafts/draft-source.ts'
import { PRODUCT_PLACE, attachFiles } from './attach-files.ts'

const photos = (count: number) =>
  Array.from({ length: count }, (_, at) => new File(['x'], `${at}.png`, { type: 'image/png' }))
const held = () => composeFiles.store.getState().drafts.map(({ name }) => name)
const statuses = () => composeFiles.store.getState().drafts.map(({ status }) => status)

test('a full message box takes no more files, but its product can still be replaced', () => {
  installServer(() => answer({}), { upload: () => deferred<never>().promise })
  attachFiles(photos(27))
  expect(held()).toHaveLength(20)
  attachFiles(photos(1))
  expect(held()).toHaveLength(20)

  attachFiles([new File(['x'], 'better.png', { type: 'image/png' })], PRODUCT_PLACE)
  expect(held()).toHaveLength(20)
  expect(held()).toContain('better.png')
})

test('a product photo that failed to upload is replaced by the next photo', async () => {
  installServer(() => answer({}), { upload: () => Promise.reject(new Error('Away')) })
  attachFiles(photos(2))
  await vi.waitFor(() => expect(statuses()).toEqual(['error', 'error']))
  installServer(() => answer({}), { upload: () => deferred<never>().promise })
  attachFiles([new File(['x'], 'mug.jpg', { type: 'image/jpeg' }), ...photos(2).slice(1)])
  expect(held()).toEqual(['mug.jpg', '1.png'])
  expect(statuses()).toEqual(['uploading', 'uploading'])
})

test.each(['first', 'last'])('a product chosen %s and a photo of it are sent together', (place) => {
  installServer(() => answer({}), { upload: () => deferred<never>().promise })
  const choose = () =>
    composeFiles.addProduct({ slug: 'speckle-mug', name: 'Speckle mug', imageUrl: null })
  if (place === 'first') choose()
  attachFiles(photos(1), PRODUCT_PLACE)
  if (place === 'last') choose()
  const { drafts } = composeFiles.store.getState()
  expect(drafts.map(({ name, role }) => [name, role])).toEqual([
    ['Speckle mug', 'product'],
    ['0.png', 'product'],
  ])
  expect(drafts.map(isProductDraft)).toEqual([true, false])
})

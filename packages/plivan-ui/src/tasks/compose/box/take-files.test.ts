import { expect, test } from 'vitest'
import { deferred } from '../../../testing/deferred.ts'
import { answer, installServer } from '../../../testing/stand-in-bridge.ts'
import { composeFiles } from '../../entry/compose-store.ts'
import { PRODUCT_PLACE, takeFiles } from './take-files.ts'

const photos = (count: number) =>
  Array.from({ length: count }, (_, at) => new File(['x'], `${at}.png`, { type: 'image/png' }))
const held = () => composeFiles.store.getState().drafts.map(({ name }) => name)

test('a new chat takes as many files as can be sent, and the product stays exchangeable', () => {
  installServer(() => answer({}), { upload: () => deferred<never>().promise })
  takeFiles(photos(27))
  expect(held()).toHaveLength(20)
  takeFiles(photos(1))
  expect(held()).toHaveLength(20)

  takeFiles([new File(['x'], 'better.png', { type: 'image/png' })], PRODUCT_PLACE)
  expect(held()).toHaveLength(20)
  expect(held()).toContain('better.png')
})

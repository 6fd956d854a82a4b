import { expect, test } from 'vitest'
import { libraryItemOf } from '../../testing/library-items.ts'
import { itemWalk } from './item-walk.ts'

const items = ['a', 'b', 'c'].map((id) => libraryItemOf(id))

test.each([
  ['all are loaded', 0, 3],
  ['some are not loaded yet', 227, 230],
  ['the number of the others is unknown', null, null],
])('the position in the list is relative to all items, loaded or not: %s', (_, unread, total) => {
  const [, , last] = items
  const walk = last && itemWalk(items, last, () => {}, unread)
  expect(walk).toMatchObject({ index: 3, total })
  expect(walk?.onNext).toBeUndefined()
})

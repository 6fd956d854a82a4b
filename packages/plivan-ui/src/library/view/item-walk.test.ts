import { expect, test } from 'vitest'
import { libraryItemOf } from '../../testing/library-items.ts'
import { itemWalk } from './item-walk.ts'

const items = ['a', 'b', 'c'].map((id) => libraryItemOf(id))

test.each([
  ['all of the list', 0, 3],
  ['a part of it', 227, 230],
  ['a part of nobody knows how much', null, null],
])(
  'the position in the list counts all its items, as far as they are known: %s',
  (_, unread, total) => {
    const [, , last] = items
    const walk = last && itemWalk(items, last, () => {}, unread)
    expect(walk).toMatchObject({ index: 3, total })
    expect(walk?.onNext).toBeUndefined()
  },
)

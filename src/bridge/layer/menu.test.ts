import { expect, test } from 'vitest'
import { nextPlace } from './menu.ts'

const item = { id: 0, label: 'Item', keys: '', isShortcut: false }
const menus = [
  { label: 'File', items: [item, null, item] },
  { label: 'Help', items: [] },
]

test.each([
  ['ArrowDown', [0, -1], [0, 0]],
  ['ArrowDown', [0, 0], [0, 2]],
  ['ArrowDown', [0, 2], [0, 0]],
  ['ArrowUp', [0, -1], [0, 2]],
  ['ArrowUp', [0, 2], [0, 0]],
  ['ArrowDown', [1, -1], [1, -1]],
  ['ArrowLeft', [0, 2], [1, -1]],
  ['ArrowRight', [1, -1], [0, -1]],
  ['a', [0, 2], [0, 2]],
])(
  '%s moves from %j to %j, skipping separators and wrapping around',
  (key, [menu = 0, at = 0], next) => {
    const place = nextPlace(menus, { menu, item: at }, key)
    expect([place.menu, place.item]).toEqual(next)
  },
)

import { expect, test } from 'vitest'
import { shortcutOf } from './shortcuts.ts'

const none = { code: '', ctrlKey: false, metaKey: false, shiftKey: false, altKey: false }
const item = { label: '', isShortcut: true }
const menus = [
  {
    label: 'View',
    items: [
      { ...item, id: 1, keys: 'Ctrl+Shift+R' },
      null,
      { ...item, id: 2, keys: 'F11' },
      { ...item, id: 3, keys: '⌘Q' },
      { ...item, id: 4, keys: 'Ctrl+C', isShortcut: false },
    ],
  },
]

test.each([
  [{ key: 'R', ctrlKey: true, shiftKey: true }, 1],
  [{ key: 'r', ctrlKey: true }, undefined],
  [{ key: 'К', code: 'KeyR', ctrlKey: true, shiftKey: true }, 1],
  [{ key: 'R', code: 'KeyP', ctrlKey: true, shiftKey: true }, 1],
  [{ key: 'F11' }, 2],
  [{ key: 'F11', altKey: true }, undefined],
  [{ key: 'q', metaKey: true }, 3],
  [{ key: 'c', ctrlKey: true }, undefined],
])('%j runs item %s', (pressed, id) => {
  expect(shortcutOf(menus, { ...none, ...pressed })).toBe(id)
})

import type { DrawnMenu } from '../../runtime/wire.ts'

type Pressed = Pick<KeyboardEvent, 'key' | 'code' | 'ctrlKey' | 'metaKey' | 'shiftKey' | 'altKey'>

/** Runs the menu items whose shortcuts the browser does not handle itself. */
export function watchShortcuts(menus: DrawnMenu[], choose: (id: number) => void) {
  window.addEventListener(
    'keydown',
    (event) => {
      const id = shortcutOf(menus, event)
      if (id === undefined) return
      event.preventDefault()
      if (!event.repeat) choose(id)
    },
    true,
  )
}

/** The id of the menu item that has the pressed shortcut. */
export function shortcutOf(menus: DrawnMenu[], pressed: Pressed) {
  const keys = keysOf(pressed)
  return menus.flatMap(({ items }) => items).find((item) => item?.isShortcut && item.keys === keys)
    ?.id
}

/** The pressed keys as the menu writes them. */
function keysOf({ key, code, ctrlKey, metaKey, shiftKey, altKey }: Pressed) {
  const letter = key.length === 1 ? latinOf(key, code).toUpperCase() : key
  if (altKey) return null
  if (metaKey) return `⌘${shiftKey ? '⇧' : ''}${letter}`
  return `${ctrlKey ? 'Ctrl+' : ''}${shiftKey ? 'Shift+' : ''}${letter}`
}

/** On keyboards with another alphabet, shortcuts use the positions of the Latin letters. */
const latinOf = (key: string, code: string) =>
  key > '\u007f' && code.startsWith('Key') ? code.slice('Key'.length) : key

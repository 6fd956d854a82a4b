import type { DrawnMenu } from '../../runtime/wire.ts'
import { element, openOverlay } from './overlay.ts'

/**
 * The menu and item that the pointer or the arrow keys have reached. `item` is -1 when none is
 * chosen.
 */
interface Place {
  menu: number
  item: number
}

let open = false

/** Shows the application's menu along the window's upper edge. */
export function showMenu(menus: DrawnMenu[], choose: (id: number) => void) {
  if (open || menus.length === 0) return
  open = true
  let place: Place = { menu: 0, item: -1 }

  const overlay = openOverlay({
    label: 'Menu',
    draw: () => [drawBar(menus, place)],
    onPress: (at) => (at === null ? close() : press(readPlace(at))),
    onHover: (at) => move(readPlace(at)),
    onKey(key) {
      if (key === 'Escape' || key === 'Alt') close()
      else if (key === 'Enter' || key === ' ') press(place)
      else move(nextPlace(menus, place, key))
    },
  })

  function close() {
    open = false
    overlay.close()
  }

  function move(next: Place) {
    if (next.menu === place.menu && next.item === place.item) return
    place = next
    overlay.redraw()
  }

  function press(pressed: Place) {
    const item = menus[pressed.menu]?.items[pressed.item]
    if (!item) return move(pressed)
    // The focus has to be back on the page first, because cut and paste act on the focused element.
    close()
    choose(item.id)
  }
}

export function nextPlace(menus: DrawnMenu[], { menu, item }: Place, key: string): Place {
  const step = { ArrowRight: 1, ArrowLeft: -1 }[key]
  if (step) return { menu: (menu + step + menus.length) % menus.length, item: -1 }
  const items = menus[menu]?.items ?? []
  const usable = items.flatMap((entry, at) => (entry ? [at] : []))
  if (key === 'ArrowDown') return { menu, item: usable.find((at) => at > item) ?? usable[0] ?? -1 }
  if (key === 'ArrowUp') {
    return { menu, item: usable.findLast((at) => at < item) ?? usable.at(-1) ?? -1 }
  }
  return { menu, item }
}

function readPlace(at: string): Place {
  const [menu = 0, item = -1] = at.split(' ').map(Number)
  return { menu, item }
}

const drawBar = (menus: DrawnMenu[], place: Place) =>
  element(
    'nav',
    { class: 'bar', role: 'menubar' },
    ...menus.map(({ label, items }, at) => {
      const isOpen = at === place.menu
      const title = element(
        'span',
        { class: 'title', role: 'menuitem', 'data-at': `${at} -1`, 'aria-expanded': `${isOpen}` },
        label,
      )
      return element('div', { class: 'menu' }, title, ...(isOpen ? [drawItems(items, place)] : []))
    }),
  )

const drawItems = (items: DrawnMenu['items'], place: Place) =>
  element(
    'div',
    { class: 'items', role: 'menu' },
    ...items.map((item, at) =>
      item
        ? element(
            'div',
            {
              class: at === place.item ? 'item active' : 'item',
              role: 'menuitem',
              'data-at': `${place.menu} ${at}`,
            },
            element('span', {}, item.label),
            element('kbd', {}, item.keys),
          )
        : element('hr', {}),
    ),
  )

import type { KeyboardEvent } from 'react'
import { nextBox } from '../../kit/watch/next-box.ts'

/**
 * Moves the focus between tiles with the arrow keys; up and down move it to the nearest tile in
 * that direction. The focus stays on the same kind of control, so that one checkbox after another
 * can be ticked.
 */
export function walkTiles(event: KeyboardEvent<HTMLElement>) {
  const { currentTarget: grid, target, key, defaultPrevented } = event
  if (defaultPrevented || event.altKey || event.ctrlKey || event.metaKey) return
  // React also bubbles key presses from menus that a tile has opened, which lie outside the grid.
  if (!(target instanceof Element) || !grid.contains(target)) return
  const from = target.closest('[data-tile]')
  const wanted = target.matches(PICK_BOX) ? PICK_BOX : 'button'
  const tiles = [...grid.querySelectorAll<HTMLElement>('[data-tile]')].flatMap((tile) => {
    const control = tile.querySelector<HTMLElement>(`:not([inert] *):is(${wanted})`)
    return control || tile === from ? { tile, control, box: tile.getBoundingClientRect() } : []
  })
  const place = tiles.findIndex(({ tile }) => tile === from)
  const next = nextBox(
    key,
    tiles.map(({ box }) => box),
    place,
  )
  if (next === undefined) return
  event.preventDefault()
  tiles[next]?.control?.focus()
}

const PICK_BOX = '[role=checkbox]'

import type { KeyboardEvent } from 'react'

/**
 * Arrow keys lead from tile to tile, up and down to the one that stands nearest. The focus stays on
 * the same kind of control, so that one box after another can be ticked.
 */
export function walkTiles(event: KeyboardEvent<HTMLElement>) {
  const { currentTarget: grid, target, key, defaultPrevented } = event
  if (defaultPrevented || event.altKey || event.ctrlKey || event.metaKey) return
  // Menus that a tile has opened stand elsewhere, but their keys arrive here as well.
  if (!(target instanceof Element) || !grid.contains(target)) return
  const from = target.closest('[data-tile]')
  const wanted = target.matches(PICK_BOX) ? PICK_BOX : 'button'
  const tiles = [...grid.querySelectorAll<HTMLElement>('[data-tile]')].flatMap((tile) => {
    const control = tile.querySelector<HTMLElement>(`:not([inert] *):is(${wanted})`)
    return control || tile === from ? { tile, control, box: tile.getBoundingClientRect() } : []
  })
  const place = tiles.findIndex(({ tile }) => tile === from)
  const next = nextOf(
    key,
    tiles.map(({ box }) => box),
    place,
  )
  if (next === undefined) return
  event.preventDefault()
  tiles[next]?.control?.focus()
}

const PICK_BOX = '[role=checkbox]'

type Box = Pick<DOMRect, 'top' | 'left' | 'width'>

/** The tile to which a key leads, by its place, or undefined. The boxes stand in rows. */
export function nextOf(key: string, boxes: readonly Box[], place: number) {
  const from = boxes[place]
  if (!from) return undefined
  if (key === 'ArrowLeft') return place > 0 ? place - 1 : undefined
  if (key === 'ArrowRight') return place + 1 < boxes.length ? place + 1 : undefined
  if (key !== 'ArrowUp' && key !== 'ArrowDown') return undefined
  const beyond = boxes.filter(({ top }) => (key === 'ArrowUp' ? top < from.top : top > from.top))
  const row = (key === 'ArrowUp' ? beyond.at(-1) : beyond[0])?.top
  const middleOf = ({ left, width }: Box) => left + width / 2
  const [nearest] = beyond
    .filter(({ top }) => top === row)
    .sort((a, b) => Math.abs(middleOf(a) - middleOf(from)) - Math.abs(middleOf(b) - middleOf(from)))
  return nearest && boxes.indexOf(nearest)
}

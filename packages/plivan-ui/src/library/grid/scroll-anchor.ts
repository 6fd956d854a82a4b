import { type RefObject, useLayoutEffect, useRef } from 'react'
import type { TileRow } from './justify-rows.ts'

interface KeptTile {
  id: string
  /** The top of the tile's row within the list, in px. */
  top: number
  /** The scroll position of the page when the tile was chosen, in px. */
  scrolled: number
}

/**
 * Keeps the first visible tile at the same height on screen when it moves to another row, because
 * the width has changed or new tiles were added before it. The browser's own scroll anchoring does
 * not cover this. `tops` holds the top of each row, followed by the end of the last one.
 */
export function useScrollAnchor(
  list: RefObject<HTMLElement | null>,
  tiles: readonly { id: string }[],
  rows: readonly TileRow[],
  tops: readonly number[],
) {
  const kept = useRef<KeptTile>(null)
  useLayoutEffect(() => {
    const element = list.current
    const page = element?.closest('main')
    if (!element || !page || rows.length === 0) return

    const topOf = (row: number) => tops[row] ?? 0
    const look = () => {
      const hidden = page.getBoundingClientRect().top - element.getBoundingClientRect().top
      const first = tops.findIndex((top) => top >= hidden)
      const row = Math.min(first, rows.length - 1)
      const tile = tiles[rows[row]?.start ?? 0]
      // At the top of the list no tile is anchored, so that new tiles appear in view.
      kept.current =
        tile && row > 0 ? { id: tile.id, top: topOf(row), scrolled: page.scrollTop } : null
    }
    const tile = kept.current
    const place = tile ? tiles.findIndex(({ id }) => id === tile.id) : -1
    const row = rows.findLastIndex(({ start }) => start <= place)
    if (tile && row >= 0) {
      const moved = topOf(row) - tile.top
      if (moved !== 0) page.scrollTop = tile.scrolled + moved
      kept.current = { id: tile.id, top: topOf(row), scrolled: page.scrollTop }
    } else look()

    const onScroll = () => {
      // The anchored tile may no longer be the first of its row, but it stays the anchor until the
      // operator scrolls.
      if (page.scrollTop !== kept.current?.scrolled) look()
    }
    page.addEventListener('scroll', onScroll, { passive: true })
    return () => page.removeEventListener('scroll', onScroll)
  }, [list, tiles, rows, tops])
}

import { type RefObject, useLayoutEffect, useRef } from 'react'
import type { TileRow } from './justify-rows.ts'

interface KeptTile {
  id: string
  /** The upper edge of its row in the list, in px. */
  top: number
  /** How far the page is scrolled with it there. */
  scrolled: number
}

/**
 * Keeps the first tile in sight at its height when it gets into another row, as in another width or
 * after new tiles before it. The browser does so only for what keeps its own place in the list.
 * `tops` holds the upper edge of each row and, last, the end of them all.
 */
export function useKeptTile(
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
      // Whoever sees the beginning of the list goes on seeing it.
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
      // In its new row it may no longer be the first, but it stays the kept one until somebody scrolls.
      if (page.scrollTop !== kept.current?.scrolled) look()
    }
    page.addEventListener('scroll', onScroll, { passive: true })
    return () => page.removeEventListener('scroll', onScroll)
  }, [list, tiles, rows, tops])
}

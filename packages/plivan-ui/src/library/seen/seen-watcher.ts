import { LIBRARY_SEEN_DWELL_MS, LIBRARY_SEEN_VISIBLE } from '../library-constants.ts'

interface Watched {
  key: string
  madeAt: number
  inside: boolean
  timer?: ReturnType<typeof setTimeout> | undefined
}

/** Reports each tile once, after it has been visible for a moment with nothing covering the page. */
export function createSeenWatcher(onSeen: (key: string, madeAt: number) => void) {
  const tiles = new Map<Element, Watched>()
  let paused = false
  let observer: IntersectionObserver | undefined

  const isHeld = () => paused || document.hidden

  function wait(element: Element, tile: Watched) {
    if (isHeld() || !tile.inside) {
      clearTimeout(tile.timer)
      tile.timer = undefined
      return
    }
    tile.timer ??= setTimeout(() => {
      leave(element, tile)
      onSeen(tile.key, tile.madeAt)
    }, LIBRARY_SEEN_DWELL_MS)
  }

  function leave(element: Element, tile: Watched) {
    clearTimeout(tile.timer)
    if (tiles.get(element) !== tile) return
    tiles.delete(element)
    observer?.unobserve(element)
  }

  function review() {
    for (const [element, tile] of tiles) wait(element, tile)
  }

  function begin() {
    document.addEventListener('visibilitychange', review)
    return new IntersectionObserver(
      (entries) => {
        for (const { target, isIntersecting, intersectionRatio } of entries) {
          const tile = tiles.get(target)
          if (!tile) continue
          tile.inside = isIntersecting && intersectionRatio >= LIBRARY_SEEN_VISIBLE
          wait(target, tile)
        }
      },
      { threshold: LIBRARY_SEEN_VISIBLE },
    )
  }

  /** Returns a function that stops watching the tile. */
  function watch(element: Element, key: string, madeAt: number) {
    const before = tiles.get(element)
    if (before) leave(element, before)
    const tile: Watched = { key, madeAt, inside: false }
    tiles.set(element, tile)
    observer ??= begin()
    observer.observe(element)
    return () => leave(element, tile)
  }

  /** Called with true while something covers the tiles, so that they do not count as seen. */
  function pause(on: boolean) {
    paused = on
    review()
  }

  function stop() {
    for (const [element, tile] of tiles) leave(element, tile)
    observer?.disconnect()
    observer = undefined
    document.removeEventListener('visibilitychange', review)
    paused = false
  }

  return { watch, pause, stop }
}

import { useEffect, useEffectEvent, useRef } from 'react'

export const LIBRARY_SENTINEL_ROOT_MARGIN = '600px 0px'

interface SentinelOptions {
  enabled: boolean
  onIntersect: () => void
  /** The scrolling container: by default the page's main area, or the window if null. */
  root?: Element | null
  rootMargin?: string
}

/**
 * Returns the `ref` for an element at the end of a list. `onIntersect` is called when the element
 * is about to scroll into view.
 */
export function useInfiniteSentinel<Sentinel extends Element = HTMLDivElement>({
  enabled,
  onIntersect,
  root,
  rootMargin = LIBRARY_SENTINEL_ROOT_MARGIN,
}: SentinelOptions) {
  const sentinel = useRef<Sentinel>(null)
  const ask = useEffectEvent(onIntersect)
  useEffect(() => {
    const element = sentinel.current
    if (!enabled || !element || typeof IntersectionObserver === 'undefined') return
    // A new observer reports immediately, which requests the next page if the last one did not fill
    // the screen. A shared observer would not report again.
    const observer = new IntersectionObserver(
      (entries) => {
        if (entries.some((entry) => entry.isIntersecting)) ask()
      },
      { root: root === undefined ? document.querySelector('main') : root, rootMargin },
    )
    observer.observe(element)
    return () => observer.disconnect()
  }, [enabled, root, rootMargin])
  return sentinel
}

import { useEffect, useEffectEvent, useRef } from 'react'

export const LIBRARY_SENTINEL_ROOT_MARGIN = '600px 0px'

interface SentinelOptions {
  enabled: boolean
  onIntersect: () => void
  /** The element that scrolls: by default the page's main area, with null the window. */
  root?: Element | null
  rootMargin?: string
}

/**
 * Returns the `ref` for an element at the end of a list. `onIntersect` is called when the element
 * comes near the visible part.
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
    // A new observer reports at once, which asks for the next page when the last one did not fill
    // the screen. A shared one would not report again.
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

import { useEffect, useEffectEvent, useRef } from 'react'

export const LIBRARY_SENTINEL_ROOT_MARGIN = '600px 0px'

interface SentinelOptions {
  enabled: boolean
  onIntersect: () => void
  /** Without one the main scroll area; null is the window. */
  root?: Element | null
  rootMargin?: string
}

/** Gives the `ref` for an element at the end of a list, whose coming near asks for more. */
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
    // Not shared with others: a new observer reports at once, which asks for the page after a page
    // that did not fill the screen.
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

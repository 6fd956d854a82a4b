import { useLayoutEffect, useRef } from 'react'

/**
 * Whether the component is still mounted, for use when a slow response arrives. An ordinary effect
 * would be cleaned up only after the next page is visible.
 */
export function useMountedRef() {
  const isShown = useRef(false)
  useLayoutEffect(() => {
    isShown.current = true
    return () => {
      isShown.current = false
    }
  }, [])
  return isShown
}

import { useLayoutEffect, useRef } from 'react'

/**
 * Says whether the component is still on the page when a late answer arrives. An ordinary effect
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

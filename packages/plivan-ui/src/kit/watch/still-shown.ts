import { useLayoutEffect, useRef } from 'react'

/**
 * Tells an answer that comes late whether the component that asked is still on the page. An ordinary
 * effect would end only when the next page is already in sight.
 */
export function useStillShown() {
  const isShown = useRef(false)
  useLayoutEffect(() => {
    isShown.current = true
    return () => {
      isShown.current = false
    }
  }, [])
  return isShown
}

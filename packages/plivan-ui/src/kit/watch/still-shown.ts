import { useEffect, useRef } from 'react'

/** Tells an answer that comes late whether the component that asked is still on the page. */
export function useStillShown() {
  const isShown = useRef(false)
  useEffect(() => {
    isShown.current = true
    return () => {
      isShown.current = false
    }
  }, [])
  return isShown
}

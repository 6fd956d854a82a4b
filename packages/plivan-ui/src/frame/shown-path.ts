import { useLayoutEffect, useRef } from 'react'
import { useLocation } from 'react-router'

/** Tells an answer that comes late where the operator is; null once the component has gone. */
export function useShownPath() {
  const { pathname } = useLocation()
  const shown = useRef<string | null>(null)
  useLayoutEffect(() => {
    shown.current = pathname
    return () => {
      shown.current = null
    }
  }, [pathname])
  return shown
}

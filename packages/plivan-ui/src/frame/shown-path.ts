import { useLayoutEffect, useRef } from 'react'
import { useLocation } from 'react-router'

/**
 * A ref to the current path, for code that runs after a late response. Null once the component has
 * unmounted.
 */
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

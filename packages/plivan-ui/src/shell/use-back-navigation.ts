import { useEffectEvent, useLayoutEffect, useRef } from 'react'
import { useLocation, useNavigationType } from 'react-router'

/** Calls `onBack` when the operator navigates back or forward in the history. */
export function useBackNavigation(onBack: () => void) {
  const location = useLocation()
  const isByHistory = useNavigationType() === 'POP'
  const last = useRef(location)
  const tell = useEffectEvent(onBack)
  // A layout effect, because the new page may open a layer of its own afterwards.
  useLayoutEffect(() => {
    if (isByHistory && last.current !== location) tell()
    last.current = location
  }, [location, isByHistory])
}

import { useEffectEvent, useLayoutEffect, useRef } from 'react'
import { useLocation, useNavigationType } from 'react-router'

/** Calls `onBack` when the operator goes back or forward in the history. */
export function useBackNavigation(onBack: () => void) {
  const location = useLocation()
  const isByHistory = useNavigationType() === 'POP'
  const last = useRef(location)
  const tell = useEffectEvent(onBack)
  // A layout effect, because the page that is reached may open something itself afterwards.
  useLayoutEffect(() => {
    if (isByHistory && last.current !== location) tell()
    last.current = location
  }, [location, isByHistory])
}

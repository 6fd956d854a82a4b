import { useEffectEvent, useLayoutEffect, useRef } from 'react'
import { useLocation, useNavigationType } from 'react-router'

/** Hears when the operator has gone back, or forward again. */
export function useWentBack(onBack: () => void) {
  const location = useLocation()
  const isByHistory = useNavigationType() === 'POP'
  const last = useRef(location)
  const tell = useEffectEvent(onBack)
  // A layout effect: the page that is reached may open something itself afterwards.
  useLayoutEffect(() => {
    if (isByHistory && last.current !== location) tell()
    last.current = location
  }, [location, isByHistory])
}

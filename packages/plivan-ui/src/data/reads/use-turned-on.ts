import { useEffect, useRef } from 'react'

/**
 * Calls `onTurnedOn` when `on` changes from false to true, for example when the shop gets
 * connected.
 */
export function useTurnedOn(on: boolean | undefined, onTurnedOn: () => void) {
  const before = useRef(on)
  useEffect(() => {
    if (on && before.current === false) onTurnedOn()
    before.current = on
  }, [on, onTurnedOn])
}

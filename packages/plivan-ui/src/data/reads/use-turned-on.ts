import { useEffect, useRef } from 'react'

/** Calls `onTurnedOn` when something that was off, such as the shop's connection, is on. */
export function useTurnedOn(on: boolean | undefined, onTurnedOn: () => void) {
  const before = useRef(on)
  useEffect(() => {
    if (on && before.current === false) onTurnedOn()
    before.current = on
  }, [on, onTurnedOn])
}

import { useEffect, useRef } from 'react'

/** Calls back when something that was off before is on, such as the shop's connection. */
export function useTurnedOn(on: boolean | undefined, onTurnedOn: () => void) {
  const before = useRef(on)
  useEffect(() => {
    if (on && before.current === false) onTurnedOn()
    before.current = on
  }, [on, onTurnedOn])
}

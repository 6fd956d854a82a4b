import { useEffect, useEffectEvent } from 'react'
import { guardPage } from '../../core/leave-guard.ts'
import { getTransport, hasTransport } from '../../core/transport/transport.ts'

/** Asks for confirmation before the operator leaves the page with unsaved changes. */
export function useLeaveGuard(unsaved: boolean, ask: (go: () => void) => void) {
  const onLeave = useEffectEvent(ask)
  useEffect(() => (unsaved ? guardPage((go) => onLeave(go)) : undefined), [unsaved])
  useEffect(() => {
    // The desktop app closes its window without asking.
    const isDesktop = hasTransport() && getTransport().kind === 'desktop'
    if (!unsaved || isDesktop) return
    const hold = (event: Event) => event.preventDefault()
    window.addEventListener('beforeunload', hold)
    return () => window.removeEventListener('beforeunload', hold)
  }, [unsaved])
}

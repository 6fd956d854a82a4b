import { useEffect, useEffectEvent } from 'react'
import { guardPage } from '../../core/leave-guard.ts'
import { getTransport, hasTransport } from '../../core/transport/transport.ts'

/** Asks before the operator leaves the page while something is unsaved. */
export function useLeaveGuard(unsaved: boolean, ask: (go: () => void) => void) {
  const onLeave = useEffectEvent(ask)
  useEffect(() => (unsaved ? guardPage((go) => onLeave(go)) : undefined), [unsaved])
  useEffect(() => {
    // The desktop window closes without a question.
    const isDesktop = hasTransport() && getTransport().kind === 'desktop'
    if (!unsaved || isDesktop) return
    const hold = (event: Event) => event.preventDefault()
    window.addEventListener('beforeunload', hold)
    return () => window.removeEventListener('beforeunload', hold)
  }, [unsaved])
}

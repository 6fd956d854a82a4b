import type { Subscription } from '@plivan/contract/records/session.ts'
import { useEffect, useState } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { MINUTE } from '../../lib/times.ts'

const SESSION_RECHECK_MS = 5 * MINUTE
/** Allows for a server clock that is slightly behind. */
const DEADLINE_MARGIN_MS = 1000
/** The longest delay that `setTimeout` accepts. */
const MAX_TIMER_MS = 2 ** 31 - 1

/** The time at which an overdue payment ends the plan; null for every other subscription. */
export function graceDeadlineOf(subscription: Subscription | null | undefined) {
  if (subscription?.status !== 'past_due' || !subscription.graceUntil) return null
  const deadline = Date.parse(subscription.graceUntil)
  return Number.isNaN(deadline) ? null : deadline
}

/**
 * Reads the session again when a grace period runs out, and when the operator returns to the
 * window. Returns the time to compare the subscription's dates with.
 */
export function useSubscriptionRecheck(enabled: boolean, deadline: number | null) {
  const [now, setNow] = useState(Date.now)

  useEffect(() => {
    if (!enabled || deadline === null || now > deadline) return
    const wait = Math.max(0, deadline - Date.now()) + DEADLINE_MARGIN_MS
    // Updates `now` as well, because an unchanged subscription may have expired.
    const recheck = () => void refresh().then(() => setNow(Date.now()))
    const timer = setTimeout(recheck, Math.min(wait, MAX_TIMER_MS))
    return () => clearTimeout(timer)
  }, [enabled, deadline, now])

  useEffect(() => {
    if (!enabled) return
    let readAt = Date.now()
    const recheck = () => {
      if (document.hidden || Date.now() - readAt < SESSION_RECHECK_MS) return
      readAt = Date.now()
      void refresh()
    }
    document.addEventListener('visibilitychange', recheck)
    // Needed as well, because the window stays visible while the operator pays in a browser in
    // front of it.
    addEventListener('focus', recheck)
    return () => {
      document.removeEventListener('visibilitychange', recheck)
      removeEventListener('focus', recheck)
    }
  }, [enabled])

  return now
}

const refresh = () => usePlivan.getState().refreshSession()

import { useEffect } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { subscribeCreditsChanges } from '../../core/transport/server-news.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { useCredits } from '../entry/credits.ts'
import { settleCheckouts } from './settle-checkouts.ts'

/** Payments happen in the browser, maybe while this window was closed. */
export function usePaidElsewhere() {
  usePlanOfCredits()
  useEffect(() => {
    const settle = () => void settleCheckouts()
    settle()
    addEventListener('focus', settle)
    const stopHearing = subscribeCreditsChanges(settle)
    return () => {
      removeEventListener('focus', settle)
      stopHearing()
    }
  }, [])
}

/** A plan that began or ended without this window brings its credits, or takes them. */
function usePlanOfCredits() {
  const { status, plan } = useCredits()
  useEffect(() => {
    const { session, refreshSession } = usePlivan.getState()
    if (status !== 'ready' || plan === (session?.plan ?? null)) return
    void refreshSession()
    useUiStore.getState().markBillingChanged()
  }, [status, plan])
}

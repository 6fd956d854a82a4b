import { useEffect } from 'react'
import { useReadOnReturn } from '../../../core/reads/use-read-on-return.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { subscribeCreditsChanges } from '../../../core/transport/server-news.ts'
import { useUiStore } from '../../../frame/ui-store.ts'
import { useCredits } from '../../entry/credits.ts'
import { settleCheckouts } from './settle-checkouts.ts'

/** Checks for payments made in the browser: at the start, on focus and on server events. */
export function usePaymentChecks() {
  useSessionPlanSync()
  useReadOnReturn(settle)
  useEffect(() => {
    settle()
    return subscribeCreditsChanges(settle)
  }, [])
}

const settle = () => void settleCheckouts()

/** Reloads the session when the credits belong to a different plan. */
function useSessionPlanSync() {
  const { status, plan } = useCredits()
  useEffect(() => {
    const { session, refreshSession } = usePlivan.getState()
    if (status !== 'ready' || plan === (session?.plan ?? null)) return
    void refreshSession()
    useUiStore.getState().markBillingChanged()
  }, [status, plan])
}

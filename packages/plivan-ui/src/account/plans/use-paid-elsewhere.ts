import { useEffect } from 'react'
import { subscribeCreditsChanges } from '../../core/transport/server-news.ts'
import { settleCheckouts } from './settle-checkouts.ts'

/** Payments happen in the browser, maybe while this window was closed. */
export function usePaidElsewhere() {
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

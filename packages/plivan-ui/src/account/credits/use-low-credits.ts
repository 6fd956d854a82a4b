import { useEffect } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useNow } from '../../kit/watch/now.ts'
import { creditsLowLevel } from '../entry/credit-costs.ts'
import { useCredits } from '../entry/credits.ts'
import { isPaymentDue } from '../entry/payment-due.ts'
import { useLookAround } from '../entry/plan-lock.ts'
import { useBilling } from '../entry/use-billing.ts'
import { accountKey } from '../plans/payment/started-checkouts.ts'
import { creditsLowHeld, useCreditsLowClosed, writeCreditsLowClosed } from './low-closed.ts'

/** Returns the key of the signed-in account, or null if there is none. */
export const useAccountKey = () =>
  usePlivan(({ session, sessionStatus }) =>
    session && sessionStatus === 'signed-in' ? accountKey(session) : null,
  )

/** Returns how low the account's own credits are, and whether to show a prompt. */
export function useLowCredits(account: string) {
  const credits = useCredits()
  const looking = useLookAround()
  const closed = useCreditsLowClosed(account)
  const now = useNow()
  const status = usePlivan(({ session }) => session?.subscription?.status)
  const { balance, bought, plan, source, priceList } = credits
  const level = source === 'zorvel' ? creditsLowLevel(balance, priceList) : 0
  const isDue = level > 0 && isPaymentDue(status)
  const { data: billing } = useBilling(isDue)

  const recovered = balance !== null && level === 0 && closed !== null
  useEffect(() => {
    // The dismissal does not apply to the next time that credits run low.
    if (recovered) writeCreditsLowClosed(account, null)
  }, [account, recovered])

  return {
    credits,
    level,
    asked: level > 0 && !looking && (hasOwnPlan(plan) || (bought ?? 0) > 0),
    /**
     * Whether the month's credits are on hold until a payment. False for members who cannot see the
     * bill and so cannot pay it.
     */
    due: isDue && billing?.visible !== false,
    held: creditsLowHeld(closed, level, now),
    close: () => writeCreditsLowClosed(account, { level, closedAt: Date.now() }),
  }
}

const hasOwnPlan = (plan: string | null) => plan !== null && !['free', 'none'].includes(plan)

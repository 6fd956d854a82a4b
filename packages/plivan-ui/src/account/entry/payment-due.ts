import { track } from '../../core/analytics/track.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { hasLivePlan } from '../plans/plan-rules.ts'
import { useLookAround } from './plan-lock.ts'

/** The subscription statuses in which a payment is missing. */
const PAYMENT_DUE = ['past_due', 'unpaid', 'incomplete']

export const isPaymentDue = (status: string | null | undefined) =>
  PAYMENT_DUE.includes(status ?? '')

/** True once a missing payment has stopped the plan. */
export function usePaymentFailed() {
  const status = usePlivan(({ session }) => session?.subscription?.status)
  return useLookAround() && isPaymentDue(status)
}

/** The error code for a support message about a missing payment. */
export const paymentDueCode = (status: string | null) =>
  isPaymentDue(status) ? 'PAYMENT_DUE' : undefined

/** Asks the server whether the payment has arrived. */
export async function recheckPayment(surface: 'plans_dialog' | 'plans_page') {
  await usePlivan.getState().refreshSession()
  const live = hasLivePlan(usePlivan.getState().session)
  track('payment_recheck_clicked', { surface, outcome: live ? 'live' : 'still_due' })
  return live
}

import { track } from '../../core/analytics/track.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { hasLivePlivanPlan } from './plan-rules.ts'

/** The plan is still there; only its last payment is missing. */
const PAYMENT_DUE = ['past_due', 'unpaid', 'incomplete']

export const isPaymentDue = (status: string | null | undefined) =>
  PAYMENT_DUE.includes(status ?? '')

/** Tells the support what a question about the bill is about. */
export const paymentDueCode = (status: string | null) =>
  isPaymentDue(status) ? 'PAYMENT_DUE' : undefined

/** Asks the server whether the payment has arrived. */
export async function recheckPayment(surface: 'plans_dialog' | 'plans_page') {
  await usePlivan.getState().refreshSession()
  const { session } = usePlivan.getState()
  const live = session !== null && hasLivePlivanPlan(session.plan, session.subscription)
  track('payment_recheck_clicked', { surface, outcome: live ? 'live' : 'still_due' })
  return live
}

import {
  BILLING_RETURN_KIND_CREDITS,
  BILLING_RETURN_STATE_PROCESSING,
} from '@plivan/contract/records/billing.ts'
import { useEffect, useEffectEvent, useRef } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { useUiStore } from '../../frame/ui-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { num } from '../../lib/figures.ts'
import { CREDITS_COPY } from '../credits/credits-copy.ts'
import { awaitPayment } from '../plans/payment/await-payment.ts'
import { startedCheckout } from '../plans/payment/started-checkouts.ts'
import { reportSubscriptionPurchase } from '../plans/payment/subscription-purchase.ts'
import { PLANS_COPY } from '../plans/plans-copy.ts'
import { creditsAdapter } from './credits.ts'
import { planName, planRank } from './plan-catalogue.ts'

const RETURN_KEYS = ['billing', 'kind', 'state']

export interface CheckoutReturn {
  outcome: string
  kind: 'credits' | 'portal' | 'plan'
  /** True while the payment is still being processed. */
  processing: boolean
}

/** Parses the outcome that a payment page put in the query string; null if there is none. */
export function checkoutReturnOf(query: string): CheckoutReturn | null {
  const keys = new URLSearchParams(query)
  const outcome = keys.get('billing')
  if (!outcome) return null
  const kind = keys.get('kind')
  return {
    outcome,
    kind: kind === BILLING_RETURN_KIND_CREDITS || kind === 'portal' ? kind : 'plan',
    processing: keys.get('state') === BILLING_RETURN_STATE_PROCESSING,
  }
}

export function withoutReturnKeys(query: string) {
  const keys = new URLSearchParams(query)
  for (const key of RETURN_KEYS) keys.delete(key)
  return keys.size > 0 ? `?${keys}` : ''
}

interface ReturnOptions {
  enabled?: boolean
  /** Called after a payment for a plan. */
  onPlan?: () => Promise<void>
}

/** Handles the payment outcome in the query string once, then removes it from the address. */
export function useCheckoutReturn({ enabled = true, onPlan = toastPlanPaid }: ReturnOptions = {}) {
  const { pathname, search } = useLocation()
  const navigate = useNavigate()
  const handled = useRef('')

  const takeIn = useEffectEvent(async (back: CheckoutReturn) => {
    const { outcome } = back
    if (outcome === 'success') {
      useUiStore.getState().markBillingChanged()
      void announcePayment(back, onPlan)
    }
    if (outcome === 'cancel') {
      const { checkoutCancelled } = PLANS_COPY
      toast.info(back.kind === 'credits' ? CREDITS_COPY.cancelled : checkoutCancelled)
    }
    await navigate({ pathname, search: withoutReturnKeys(search) }, { replace: true })
  })

  useEffect(() => {
    const back = enabled ? checkoutReturnOf(search) : null
    if (!back || handled.current === search) return
    handled.current = search
    void takeIn(back)
  }, [enabled, pathname, search])
}

async function announcePayment({ kind, processing }: CheckoutReturn, onPlan: () => Promise<void>) {
  if (kind === 'plan') reportSubscriptionPurchase()
  // `awaitPayment` announces the payments that this window has started.
  if (kind !== 'portal' && !processing && startedCheckout(kind)) return awaitPayment(kind)
  if (kind === 'plan') return onPlan()
  const { status, balance, balanceText } = await creditsAdapter.get().refreshAnew()
  if (kind === 'portal') return
  // If the refresh failed, this is still the balance from before the purchase.
  const known = status === 'ready' && balance !== null
  if (processing) {
    useUiStore.getState().setAwaitingPurchase(known ? balance : -1)
    toast.info(CREDITS_COPY.processing)
  } else toast.success(known ? CREDITS_COPY.added(balanceText) : CREDITS_COPY.addedPlain)
}

async function toastPlanPaid() {
  const { status, plan, monthly } = await creditsAdapter.get().refreshAnew()
  // The payment may not have reached the server yet.
  if (!plan || planRank(plan) === 0) return
  const { checkoutDone, checkoutDonePlain } = PLANS_COPY
  const name = planName(plan)
  toast.success(
    status === 'ready' ? checkoutDone(name, num(monthly ?? 0)) : checkoutDonePlain(name),
  )
}

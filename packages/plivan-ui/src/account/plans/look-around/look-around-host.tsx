import { useEffect, useRef } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { startTimer } from '../../../core/analytics/timer.ts'
import { track } from '../../../core/analytics/track.ts'
import { isPlivanApiError } from '../../../core/errors/api-error.ts'
import { ROUTES } from '../../../core/routes.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { onApiError } from '../../../core/transport/call.ts'
import { useUiStore } from '../../../frame/ui-store.ts'
import { checkoutReturnOf, useCheckoutReturn } from '../../entry/checkout-return.ts'
import { creditsAdapter } from '../../entry/credits.ts'
import { useLookAround } from '../../entry/plan-lock.ts'
import { markPlansSeen, useOnboarding } from '../../gate/onboarding-record.ts'
import { awaitLivePlan } from '../payment/await-live-plan.ts'
import { announcePlanPaid } from '../payment/settle-checkouts.ts'
import { usePaymentChecks } from '../payment/use-payment-checks.ts'
import { LookAroundBar } from './look-around-bar.tsx'
import { rememberPlansSeen, werePlansSeen } from './plans-seen.ts'

/** Offers plans to accounts without one, and notices payments. Each window has one host. */
export function LookAroundHost() {
  const looking = useLookAround()
  const { pathname } = useLocation()
  useFirstOffer(looking)
  usePlansAddress(looking)
  const takesReturn = pathname === ROUTES.home || pathname.startsWith(ROUTES.tasks)
  useCheckoutReturn({ enabled: takesReturn, onPlan: planReturned })
  useEffect(() => onApiError(planRequired), [])
  usePaymentChecks()
  return looking && <LookAroundBar />
}

/** Opens the plans once for an account that has none. */
function useFirstOffer(looking: boolean) {
  const { search } = useLocation()
  const { record, status } = useOnboarding()
  const offered = useRef(false)
  const fresh = looking && status === 'ready' && !record?.plansSeenAt && !checkoutReturnOf(search)

  useEffect(() => {
    if (!fresh || offered.current) return
    offered.current = true
    if (werePlansSeen()) return
    useUiStore.getState().openPlans('first_arrival')
    rememberPlansSeen()
    void markPlansSeen()
  }, [fresh])
}

/** For an account without a plan, the address of the plans opens the dialog over Home. */
function usePlansAddress(looking: boolean) {
  const { pathname, search } = useLocation()
  const navigate = useNavigate()
  useEffect(() => {
    if (!looking || pathname !== ROUTES.plans) return
    void navigate({ pathname: ROUTES.home, search }, { replace: true })
    useUiStore.getState().openPlans('plans_route')
  }, [looking, pathname, search, navigate])
}

/** Opens the plans when the server refuses a call because the account has no plan. */
function planRequired(error: unknown) {
  if (!isPlivanApiError(error) || error.code !== 'PLAN_REQUIRED') return
  useUiStore.getState().openPlans('plan_required_api', { why: error.message })
  void usePlivan.getState().refreshSession()
  void creditsAdapter.get().refresh()
}

async function planReturned() {
  const elapsed = startTimer()
  const session = await awaitLivePlan()
  if (!session) {
    track('checkout_return_unconfirmed', { kind: 'look_return', wait_ms: elapsed() })
    return
  }
  await creditsAdapter.get().refreshAnew()
  await announcePlanPaid(session.plan ?? '')
}

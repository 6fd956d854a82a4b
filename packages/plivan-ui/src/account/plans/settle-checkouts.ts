import type { Session } from '@plivan/contract/records/session.ts'
import { startTimer } from '../../core/analytics/timer.ts'
import { track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { toast } from '../../kit/toast.tsx'
import { num } from '../../lib/figures.ts'
import { MINUTE } from '../../lib/times.ts'
import { CREDITS_COPY } from '../credits/credits-copy.ts'
import { creditsAdapter } from '../entry/credits.ts'
import { planName, planOffer } from '../entry/plan-catalogue.ts'
import { hasLivePlivanPlan, isPaidPlivanPlan } from '../entry/plan-rules.ts'
import { PLANS_COPY } from './plans-copy.ts'
import {
  type CheckoutChoice,
  forgetCheckout,
  type StartedCheckout,
  startedCheckout,
  startedCheckouts,
} from './started-checkouts.ts'

const PAYMENT_POLL_MS = 3000
/** Afterwards the server's news and the way back into the window still tell of it. */
const PAYMENT_WAIT_MS = 5 * MINUTE

type Kind = CheckoutChoice['kind']

const waits = new Map<Kind, AbortController>()
onSignOut(() => {
  for (const wait of waits.values()) wait.abort()
})

/** Looks again and again whether a payment went through. A newer wait takes an older one's place. */
export async function awaitPayment(kind: Kind) {
  waits.get(kind)?.abort()
  const wait = new AbortController()
  waits.set(kind, wait)
  const { signal } = wait
  const elapsed = startTimer()
  while (elapsed() < PAYMENT_WAIT_MS) {
    await new Promise((resolve) => setTimeout(resolve, PAYMENT_POLL_MS))
    if (signal.aborted) return
    await settleCheckouts()
    if (signal.aborted || !startedCheckout(kind)) return
  }
  if (kind === 'credits') useUiStore.getState().setAwaitingPurchase(null)
  track('checkout_return_unconfirmed', { kind: 'desktop_wait', wait_ms: elapsed() })
}

/** Compares what was to be paid with what the server has now, and says once what was bought. */
export async function settleCheckouts() {
  if (startedCheckouts().length === 0) return
  const [credits] = await Promise.all([
    creditsAdapter.get().refreshAnew(),
    usePlivan.getState().refreshSession(),
  ])
  const { session } = usePlivan.getState()
  const plan = startedCheckout('plan')
  if (session && plan && (await isPlanPaid(plan, session)) && startedCheckout('plan')) {
    forgetCheckout('plan')
    await tellPlanPaid(session.plan ?? '', isPaidPlivanPlan(plan.before.plan))
  }
  const purchase = startedCheckout('credits')
  if (purchase && credits.status === 'ready' && haveCreditsCome(purchase, credits.bought)) {
    forgetCheckout('credits')
    useUiStore.getState().setAwaitingPurchase(null)
    // The page of an earlier amount may have been paid, so only the balance is certain.
    toast.success(CREDITS_COPY.added(credits.balanceText))
  }
}

const haveCreditsCome = ({ before }: StartedCheckout, bought: number | null) =>
  before.bought !== null && bought !== null && bought > before.bought

/** Any live plan is not enough: the account may have had one before it went to pay for another. */
async function isPlanPaid({ choice, before }: StartedCheckout, session: Session) {
  const { platform, plan, subscription } = session
  if (choice.kind !== 'plan' || plan !== choice.plan) return false
  if (platform !== 'enterprise' && !hasLivePlivanPlan(plan, subscription)) return false
  if (before.plan !== choice.plan) return true
  const billing = await api.billing().catch(() => null)
  return billing?.visible === true && billing.interval === choice.interval
}

/** The first plan gets a face of the plans dialog; another one is a change like any other. */
export async function tellPlanPaid(plan: string, hadPlan = false) {
  const asked = usePlivan.getState().session?.user.id
  const billing = await api.billing().catch(() => null)
  // Whoever signed in meanwhile has bought nothing.
  if (usePlivan.getState().session?.user.id !== asked) return
  const offer = billing?.visible ? planOffer(plan, billing.plans) : null
  const name = offer?.name ?? planName(plan)
  const credits = offer?.credits ?? creditsAdapter.get().getSnapshot().monthly
  const ui = useUiStore.getState()
  ui.markBillingChanged()
  if (!hadPlan) return ui.openPlansDone({ plan: name, credits })
  ui.closePlans()
  const { checkoutDone, checkoutDonePlain } = PLANS_COPY
  toast.success(credits === null ? checkoutDonePlain(name) : checkoutDone(name, num(credits)))
}

import type { Session } from '@plivan/contract/records/session.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { useUiStore } from '../../../frame/ui-store.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { isoDate } from '../../../lib/dates.ts'
import { num } from '../../../lib/figures.ts'
import { CREDITS_COPY } from '../../credits/credits-copy.ts'
import type { CreditLedgerRow } from '../../credits/ledger-rows.ts'
import { creditsAdapter } from '../../entry/credits.ts'
import { planName, planOffer } from '../../entry/plan-catalogue.ts'
import { readBilling } from '../../entry/use-billing.ts'
import { hasLivePlivanPlan, isPaidPlivanPlan } from '../plan-rules.ts'
import { PLANS_COPY } from '../plans-copy.ts'
import { hideAwaited } from './awaited-payments.ts'
import {
  forgetCheckout,
  type StartedCheckout,
  startedCheckout,
  startedCheckouts,
} from './started-checkouts.ts'

/** Checks whether opened payment pages have been paid, and announces each purchase once. */
export async function settleCheckouts() {
  if (startedCheckouts().length === 0) return
  await usePlivan.getState().refreshSession()
  const credits = await creditsAdapter.get().refreshAnew()
  const { session } = usePlivan.getState()
  const plan = startedCheckout('plan')
  if (session && plan && (await isPlanPaid(plan, session))) {
    if (!startedCheckout('plan')) return
    forgetCheckout('plan')
    await announcePlanPaid(session.plan ?? '', isPaidPlivanPlan(plan.before.plan))
    // Hidden only after the announcement, since the plans would otherwise offer to pay again.
    hideAwaited('plan')
  }
  const purchase = startedCheckout('credits')
  if (purchase && credits.status === 'ready' && haveCreditsCome(purchase, credits.ledgers.added)) {
    forgetCheckout('credits')
    hideAwaited('credits')
    // The payment page may have saved a card, too.
    useUiStore.getState().markBillingChanged()
    // The operator may have paid an earlier page for another amount, so the toast names only the
    // balance.
    toast.success(CREDITS_COPY.added(credits.balanceText))
  }
}

/** Recognises a purchase by its line in the history, because spending changes the balance too. */
function haveCreditsCome(
  { before, amounts, startedAt }: StartedCheckout,
  added: readonly CreditLedgerRow[],
) {
  const known = added.findIndex(({ id }) => id === before.added)
  // A history that could not be read at the start may hold older purchases.
  const firstDay = isoDate(new Date(startedAt))
  const since =
    known < 0 ? added.filter(({ whenIso }) => whenIso >= firstDay) : added.slice(0, known)
  return since.some(({ n, bought }) => bought !== false && amounts.includes(n))
}

/** An account that already had a plan must have the chosen one. Any other live plan is not enough. */
async function isPlanPaid({ choice, before }: StartedCheckout, session: Session) {
  const { platform, plan, subscription } = session
  const isCompany = platform === 'enterprise'
  if (choice.kind !== 'plan') return false
  if (!isCompany && !hasLivePlivanPlan(plan, subscription)) return false
  // The operator may have paid the page of an earlier pick instead of the latest one.
  if (plan !== choice.plan) return !isCompany && !isPaidPlivanPlan(before.plan)
  if (before.plan !== plan) return true
  const billing = await readBilling()
  return billing?.visible === true && billing.interval === choice.interval
}

/** Announces a first plan in the plans dialog, and every later change in a toast. */
export async function announcePlanPaid(plan: string, hadPlan = false) {
  const asked = usePlivan.getState().session?.user.id
  const billing = await readBilling()
  // Another user may have signed in during the read.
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

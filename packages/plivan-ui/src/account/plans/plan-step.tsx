import type { BillingVisible } from '@plivan/contract/records/billing.ts'
import { type ReactNode, useEffect, useState } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/button.tsx'
import { ErrorState } from '../../kit/error-state.tsx'
import { ProductIcon } from '../../kit/marks.tsx'
import { LoadingPlaceholder } from '../../kit/spinner.tsx'
import { cn } from '../../lib/cn.ts'
import { useCredits } from '../entry/credits.ts'
import { readOnboarding } from '../entry/onboarding-record.ts'
import { isPaymentDue } from '../entry/payment-due.ts'
import { type Cycle, isPaidPlan } from '../entry/plan-catalogue.ts'
import { useSale } from '../entry/sale.ts'
import { useBilling } from '../entry/use-billing.ts'
import { GATE_COPY } from '../gate/gate-copy.ts'
import { ChoiceOutcome } from './choice-outcome.tsx'
import { PaymentDue } from './payment-due-face.tsx'
import { PLANS_COPY } from './plans-copy.ts'
import { PlansPicker } from './plans-picker.tsx'
import { usePlansViewed } from './plans-viewed.ts'
import { usePaidElsewhere } from './use-paid-elsewhere.ts'
import { usePlanChoice } from './use-plan-choice.ts'
import { usePurchaseOptions } from './use-purchase-options.ts'

const COPY = PLANS_COPY.step
const ENDED = ['canceled', 'incomplete_expired']

/** The plan of an account that cannot open the application without one. */
export function PlanStep() {
  const { read, reload } = useBilling()
  const sessionStatus = usePlivan(({ session }) => session?.subscription?.status)
  const billing = read.status === 'ready' && read.billing.visible ? read.billing : null
  const status = sessionStatus ?? billing?.status
  const due = isPaymentDue(status)
  usePaidElsewhere()

  const countView = usePlansViewed()
  useEffect(() => {
    if (sessionStatus === undefined && read.status === 'loading') return
    const view = due ? 'payment_due' : 'plans'
    countView({ surface: 'plans_page', view, trigger: 'gate' })
  })

  if (read.status === 'loading') {
    return (
      <Frame lead={leadOf(status)}>
        <LoadingPlaceholder height="h-100" message={COPY.loading} />
      </Frame>
    )
  }
  if (!billing) {
    const message = read.status === 'failed' ? read.message : PLANS_COPY.dialog.hidden
    return (
      <Frame lead={leadOf(status)}>
        <ErrorState message={message} onRetry={reload} retryLabel={COPY.retry} />
      </Frame>
    )
  }
  if (due) {
    return (
      <Frame>
        <PaymentDue manageUrl={billing.manageUrl} surface="plans_page" />
      </Frame>
    )
  }
  return (
    <Frame lead={leadOf(status)}>
      <Choice billing={billing} />
    </Frame>
  )
}

function leadOf(status: string | null | undefined) {
  if (!status) return COPY.body
  return ENDED.includes(status) ? COPY.ended : COPY.none
}

const Frame = ({ lead, children }: { lead?: string; children: ReactNode }) => (
  <div
    data-testid="plan-step"
    className={cn(
      'relative flex w-full animate-modal-in flex-col gap-6 rounded-xl bg-bg-4 p-8 shadow-modal [@media(height<680px)]:gap-4 [@media(height<680px)]:py-5',
      lead ? 'max-w-240' : 'max-w-120',
    )}
  >
    <header className="flex flex-col items-center text-center">
      <ProductIcon size={40} />
      {lead && (
        <>
          <h1 className="mt-4 text-24 font-semibold">{COPY.title}</h1>
          <p className="mt-1 text-14 text-ink-2">{lead}</p>
        </>
      )}
    </header>
    {children}
    {/* Nothing else leads on for who may not choose the plan, or is here as somebody else. */}
    <Button
      size="sm"
      variant="ghost"
      className="absolute top-4 right-4"
      onClick={() => void usePlivan.getState().signOut()}
    >
      {GATE_COPY.signOut}
    </Button>
  </div>
)

function Choice({ billing }: { billing: BillingVisible }) {
  const offers = billing.plans.filter(isPaidPlan)
  const [cycle, setCycle] = useState<Cycle>(readOnboarding()?.cycle ?? 'yearly')
  const { priceList, pricesKnown } = useCredits()
  const buy = usePurchaseOptions()
  const sale = useSale()
  const { choose, busyPlan, failure, payment } = usePlanChoice({
    offers,
    cycle,
    from: readOnboarding()?.finishedAt ? 'app' : 'onboarding',
    failed: PLANS_COPY.look.failed,
    // The gate opens the application as soon as the session has the plan.
    onChanged: () => usePlivan.getState().refreshSession(),
  })
  return (
    <>
      <PlansPicker
        plans={offers}
        prices={pricesKnown ? priceList : null}
        buy={buy}
        cycle={cycle}
        onCycle={setCycle}
        mode="onboarding"
        surface="plans_page"
        onSwitch={(plan) => void choose(plan)}
        busyPlan={busyPlan}
        sale={sale}
      />
      {/* The step stands in the middle of the window, so its cards would move if it grew. */}
      <div className="-mb-2 flex min-h-5 flex-col">
        <ChoiceOutcome failure={failure} payment={payment} />
      </div>
    </>
  )
}

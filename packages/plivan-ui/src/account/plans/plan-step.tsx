import type { BillingVisible } from '@plivan/contract/records/billing.ts'
import { useQuery } from '@tanstack/react-query'
import { type ReactNode, useEffect, useState } from 'react'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { ProductIcon } from '../../kit/look/marks.tsx'
import { LoadingPlaceholder } from '../../kit/progress/spinner.tsx'
import { cn } from '../../lib/cn.ts'
import { useCredits } from '../entry/credits.ts'
import { isPaymentDue } from '../entry/payment-due.ts'
import { type Cycle, isPaidPlan } from '../entry/plan-catalogue.ts'
import { rereadSale, useSale } from '../entry/sale.ts'
import { useBilling, visibleBilling } from '../entry/use-billing.ts'
import { GATE_COPY } from '../gate/gate-copy.ts'
import { readOnboarding } from '../gate/onboarding-record.ts'
import { PlansPicker } from './cards/plans-picker.tsx'
import { ChoiceOutcome } from './choice-outcome.tsx'
import { PaymentDue } from './payment-due-face.tsx'
import { awaitLivePlan } from './payment/await-live-plan.ts'
import { usePaymentChecks } from './payment/use-payment-checks.ts'
import { PLANS_COPY } from './plans-copy.ts'
import { usePlansViewed } from './plans-viewed.ts'
import { purchaseOptions } from './purchase-options.ts'
import { usePlanChoice } from './use-plan-choice.ts'

const COPY = PLANS_COPY.step
const ENDED = ['canceled', 'incomplete_expired']

/** Lets an account choose the plan that it needs to open the application. */
export function PlanStep() {
  const read = useBilling()
  const sessionStatus = usePlivan(({ session }) => session?.subscription?.status)
  const billing = visibleBilling(read)
  const status = sessionStatus ?? billing?.status
  const due = isPaymentDue(status)
  usePaymentChecks()
  useEffect(() => void rereadSale(), [])

  const countView = usePlansViewed()
  useEffect(() => {
    if (sessionStatus === undefined && read.isPending) return
    const view = due ? 'payment_due' : 'plans'
    countView({ surface: 'plans_page', view, trigger: 'gate' })
  })

  const { paymentFailed } = PLANS_COPY
  return (
    <Frame
      title={due ? paymentFailed.title : COPY.title}
      lead={due ? paymentFailed.body : leadOf(status)}
      narrow={due}
    >
      {body()}
    </Frame>
  )

  /** Also reads the session, which shows another member's payment even where the billing does not. */
  function readAgain() {
    void read.refetch()
    void usePlivan.getState().refreshSession()
  }

  function body() {
    if (read.isPending) {
      return <LoadingPlaceholder height={due ? 'h-9' : 'h-100'} message={COPY.loading} />
    }
    if (!billing) {
      return (
        <ErrorState
          title={COPY.failed}
          message={read.error ? errorMessage(read.error) : PLANS_COPY.dialog.hidden}
          code={errorCodeOf(read.error)}
          retrying={read.isFetching}
          onRetry={readAgain}
          retryLabel={COPY.retry}
        />
      )
    }
    if (due) return <PaymentDue billing={billing} surface="plans_page" />
    return <Choice billing={billing} />
  }
}

function leadOf(status: string | null | undefined) {
  if (!status) return COPY.body
  return ENDED.includes(status) ? COPY.ended : COPY.none
}

interface FrameProps {
  title: string
  lead: string
  narrow: boolean
  children: ReactNode
}

const Frame = ({ title, lead, narrow, children }: FrameProps) => (
  <div
    data-testid="plan-step"
    className={cn(
      'relative flex w-full animate-modal-in flex-col gap-6 rounded-xl bg-bg-4 p-8 shadow-modal [@media(height<680px)]:gap-3 [@media(height<680px)]:py-5',
      // The step is centred in the window. The negative margin makes it grow downwards only.
      '[@media(height>=680px)]:has-data-[slot=browser-wait]:-mb-10.5',
      narrow ? 'max-w-120' : 'max-w-240',
    )}
  >
    <header className="flex flex-col items-center text-center">
      <ProductIcon size={40} />
      <h1 className="mt-4 text-24 font-semibold">{title}</h1>
      <p className="mt-1 text-14 text-ink-2">{lead}</p>
    </header>
    {children}
    {/* People without the billing permission, or with the wrong account, need a way out. */}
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
  const { data: buy = null } = useQuery(purchaseOptions, queryClient)
  const sale = useSale()
  const { choose, busyPlan, failure } = usePlanChoice({
    offers,
    cycle,
    from: readOnboarding()?.finishedAt ? 'app' : 'onboarding',
    failed: PLANS_COPY.look.failed,
    onChanged: startedWithoutPaying,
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
      <div className="-mb-2 flex min-h-5 flex-col gap-3">
        <ChoiceOutcome failure={failure} offers={offers} />
      </div>
    </>
  )
}

/** The gate opens the application as soon as the session has the plan. */
async function startedWithoutPaying() {
  if (!(await awaitLivePlan())) throw new Error(PLANS_COPY.paymentFailed.stillDue)
}

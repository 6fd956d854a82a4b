import type { BillingVisible } from '@plivan/contract/records/billing.ts'
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { queryClient } from '../../core/reads/query-client.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { num } from '../../lib/figures.ts'
import { formatDate } from '../../lib/format-time.ts'
import { creditsAdapter, useCredits } from '../entry/credits.ts'
import {
  type Cycle,
  intervalCycle,
  isPaidPlan,
  nextPlanName,
  offerName,
  planOffer,
} from '../entry/plan-catalogue.ts'
import { useSale } from '../entry/sale.ts'
import { PlansPicker } from './cards/plans-picker.tsx'
import { ChoiceOutcome } from './choice-outcome.tsx'
import type { ChangedPlan } from './payment/ask-for-plan.ts'
import { awaitLivePlan } from './payment/await-live-plan.ts'
import { announcePlanPaid } from './payment/settle-checkouts.ts'
import { PLANS_COPY } from './plans-copy.ts'
import { purchaseOptions } from './purchase-options.ts'
import { usePlanChoice } from './use-plan-choice.ts'

const { dialog: COPY, look: LOOK_COPY } = PLANS_COPY

interface PlansChoiceProps {
  billing: BillingVisible
  /** The account has no plan yet. */
  looking: boolean
}

export function PlansChoice({ billing, looking }: PlansChoiceProps) {
  const offers = billing.plans.filter(isPaidPlan)
  const [cycle, setCycle] = useState<Cycle>(
    looking || !billing.interval ? 'yearly' : intervalCycle(billing.interval),
  )
  const { priceList, pricesKnown } = useCredits()
  const { data: buy = null } = useQuery(purchaseOptions, queryClient)
  const sale = useSale()
  const { choose, busyPlan, failure } = usePlanChoice({
    offers,
    cycle,
    from: looking ? 'look' : 'app',
    failed: looking ? LOOK_COPY.failed : COPY.failed,
    onChanged: looking ? startedWithoutPaying : (answer) => planChanged(answer, billing),
  })

  return (
    <>
      <PlansPicker
        plans={offers}
        prices={pricesKnown ? priceList : null}
        buy={buy}
        cycle={cycle}
        onCycle={setCycle}
        mode={looking ? 'onboarding' : 'app'}
        surface="plans_dialog"
        current={billing.plan}
        currentInterval={billing.interval}
        next={nextPlan(billing)}
        onSwitch={(plan) => void choose(plan)}
        busyPlan={busyPlan}
        sale={sale}
      />
      <div className="flex flex-wrap items-center justify-center gap-x-6 gap-y-3 empty:hidden">
        <ChoiceOutcome failure={failure} offers={offers} />
        {looking && (
          <Button variant="ghost" onClick={() => useUiStore.getState().closePlans()}>
            {LOOK_COPY.lookAroundFirst}
          </Button>
        )}
      </div>
    </>
  )
}

function nextPlan({
  scheduledPlan,
  scheduledInterval,
  interval,
  currentPeriodEnd,
}: BillingVisible) {
  if (!scheduledPlan) return null
  return {
    plan: scheduledPlan,
    interval: scheduledInterval ?? interval ?? 'month',
    begins: formatDate(currentPeriodEnd ?? '') || null,
  }
}

/** Only the session shows whether a plan is live. */
async function startedWithoutPaying() {
  const session = await awaitLivePlan()
  if (!session) throw new Error(PLANS_COPY.paymentFailed.stillDue)
  await creditsAdapter.get().refreshAnew()
  await announcePlanPaid(session.plan ?? '')
}

async function planChanged(answer: ChangedPlan, { plan, scheduledPlan, plans }: BillingVisible) {
  const name = offerName(answer.plan, plans)
  if (answer.kind === 'changed' && scheduledPlan && answer.plan === plan) {
    toast.success(COPY.stays(name))
  } else if (answer.kind === 'changed') {
    toast.success(COPY.onPlan(name, num(planOffer(answer.plan, plans)?.credits ?? 0)))
  } else {
    const when = formatDate(answer.at ?? '') || null
    toast.success(
      COPY.scheduled(name, nextPlanName(answer.plan, answer.scheduledPlan, plans), when),
    )
  }
  const { markBillingChanged, closePlans } = useUiStore.getState()
  markBillingChanged()
  void usePlivan.getState().refreshSession()
  await creditsAdapter.get().refreshAnew()
  closePlans()
}

import type { BillingPlanChange, PlanOffer } from '@plivan/contract/records/billing.ts'
import { useRef, useState } from 'react'
import { create } from 'zustand'
import { errorMessage } from '../../core/errors/api-error.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { untilUserChanges } from '../../core/transport/call.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import type { Cycle } from '../entry/plan-catalogue.ts'
import { shownCycle } from '../entry/plan-catalogue.ts'
import { askForPlan, type ChangedPlan } from './payment/ask-for-plan.ts'

/** The second half of a double press must not open another page, even after a fast answer. */
const DOUBLE_PRESS_MS = 600

/**
 * The plan whose change is being requested. It is kept while the plans are closed and opened again.
 */
const useBusyPlan = create<{ busyPlan: string | null }>(() => ({ busyPlan: null }))
const setBusyPlan = (busyPlan: string | null) => useBusyPlan.setState({ busyPlan })
onSignOut(() => setBusyPlan(null))

interface PlanChoiceOptions {
  offers: readonly PlanOffer[]
  cycle: Cycle
  from: NonNullable<BillingPlanChange['from']>
  /** The beginning of the error message. */
  failed: string
  /** Called when the plan has changed without a payment page. */
  onChanged: (answer: ChangedPlan) => Promise<unknown>
}

/** Changes the plan to the one that was picked, one pick at a time. */
export function usePlanChoice({ offers, cycle, from, failed, onChanged }: PlanChoiceOptions) {
  const { busyPlan } = useBusyPlan()
  const [failure, setFailure] = useState<string | null>(null)
  const asking = useRef(false)
  const isShown = useMountedRef()

  async function choose(plan: string) {
    if (asking.current || busyPlan) return
    asking.current = true
    setBusyPlan(plan)
    setFailure(null)
    try {
      const answer = await askForPlan({ plan, cycle: shownCycle(cycle, offers), from })
      if (answer) await untilUserChanges(onChanged(answer))
    } catch (error) {
      const message = `${failed} · ${errorMessage(error)}`
      if (isShown.current) setFailure(message)
      else toast.error(message, { source: 'plans_change', error })
    }
    setBusyPlan(null)
    setTimeout(() => (asking.current = false), DOUBLE_PRESS_MS)
  }

  return { choose, busyPlan, failure }
}

import type { BillingPlanChange, PlanOffer } from '@plivan/contract/records/billing.ts'
import { useRef, useState } from 'react'
import { errorMessage } from '../../core/errors/api-error.ts'
import type { Cycle } from '../entry/plan-catalogue.ts'
import { shownCycle } from '../entry/plan-catalogue.ts'
import { askForPlan, type ChangedPlan } from './payment/ask-for-plan.ts'

/** The second half of a double press must not open another page, even after a fast answer. */
const DOUBLE_PRESS_MS = 600

interface PlanChoiceOptions {
  offers: readonly PlanOffer[]
  cycle: Cycle
  from: NonNullable<BillingPlanChange['from']>
  /** What a failure's line begins with. */
  failed: string
  /** The plan needed no payment page. */
  onChanged: (answer: ChangedPlan) => Promise<void>
}

/** Changes the plan to the one that was picked, one pick at a time. */
export function usePlanChoice({ offers, cycle, from, failed, onChanged }: PlanChoiceOptions) {
  const [busyPlan, setBusyPlan] = useState<string | null>(null)
  const [failure, setFailure] = useState<string | null>(null)
  const asking = useRef(false)

  async function choose(plan: string) {
    if (asking.current) return
    asking.current = true
    setBusyPlan(plan)
    setFailure(null)
    try {
      const answer = await askForPlan({ plan, cycle: shownCycle(cycle, offers), from })
      if (answer) await onChanged(answer)
    } catch (error) {
      setFailure(`${failed} · ${errorMessage(error)}`)
    }
    setBusyPlan(null)
    setTimeout(() => (asking.current = false), DOUBLE_PRESS_MS)
  }

  return { choose, busyPlan, failure }
}

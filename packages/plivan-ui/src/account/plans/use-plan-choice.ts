import type { BillingPlanChange, PlanOffer } from '@plivan/contract/records/billing.ts'
import { useRef, useState } from 'react'
import { errorMessage } from '../../core/errors/api-error.ts'
import type { Cycle } from '../entry/plan-catalogue.ts'
import { shownCycle } from '../entry/plan-catalogue.ts'
import { askForPlan } from './ask-for-plan.ts'

type Changed = Extract<Awaited<ReturnType<typeof askForPlan>>, { kind: 'changed' | 'scheduled' }>

/** The second press of a hurried hand may come after a fast answer to the first one. */
const DOUBLE_PRESS_MS = 600

interface PlanChoiceOptions {
  offers: readonly PlanOffer[]
  cycle: Cycle
  from: NonNullable<BillingPlanChange['from']>
  /** What a failure's line begins with. */
  failed: string
  /** The plan needed no payment page. */
  onChanged: (answer: Changed) => Promise<void>
}

/** A pick on its way: one at a time, with what came of it. */
export function usePlanChoice({ offers, cycle, from, failed, onChanged }: PlanChoiceOptions) {
  const [busyPlan, setBusyPlan] = useState<string | null>(null)
  const [failure, setFailure] = useState<string | null>(null)
  /** "opened", or the address of a page that no browser opened. */
  const [payment, setPayment] = useState<'opened' | { url: string } | null>(null)
  const asking = useRef(false)

  async function choose(plan: string) {
    if (asking.current) return
    asking.current = true
    setBusyPlan(plan)
    setFailure(null)
    setPayment(null)
    try {
      const answer = await askForPlan({ plan, cycle: shownCycle(cycle, offers), from })
      if (answer.kind === 'opened') setPayment('opened')
      else if (answer.kind === 'not-opened') setPayment({ url: answer.url })
      else await onChanged(answer)
    } catch (error) {
      setFailure(`${failed} · ${errorMessage(error)}`)
    }
    setBusyPlan(null)
    setTimeout(() => (asking.current = false), DOUBLE_PRESS_MS)
  }

  return { choose, busyPlan, failure, payment }
}

export type PlanChoice = ReturnType<typeof usePlanChoice>

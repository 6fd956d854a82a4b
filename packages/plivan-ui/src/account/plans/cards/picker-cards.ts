import type { BillingInterval, PlanOffer } from '@plivan/contract/records/billing.ts'
import type { PlanSale } from '@plivan/contract/records/content.ts'
import {
  type Cycle,
  cycleInterval,
  isPaidPlan,
  planRank,
  yearlyOffered,
} from '../../entry/plan-catalogue.ts'
import { beforeDollars } from '../../entry/sale.ts'

/** One of the plans, paid by the month or by the year. */
export interface PricedPlan {
  plan: string
  interval: BillingInterval
}

interface PickerInput {
  plans: readonly PlanOffer[]
  /** The cycle whose prices are shown. */
  cycle: Cycle
  /** With `onboarding` no plan is chosen yet, so every card offers to start its plan. */
  mode: 'app' | 'onboarding'
  current: string | null
  currentInterval: BillingInterval | null
  /** The plan that takes over when the current period ends. */
  next?: PricedPlan | null
  /** The plan whose payment page is open in the browser. */
  awaited?: PricedPlan | null
  sale: PlanSale | null
}

export interface PickerCard {
  offer: PlanOffer
  action: 'own' | 'keep' | 'start' | 'move_up' | 'switch' | 'next' | 'awaited'
  /** True for the one card whose button is highlighted. */
  forward: boolean
  /** The monthly price in dollars before the sale; null if it was not higher. */
  was: number | null
}

/** The picker's cards, each with the action that it offers to the account. */
export function pickerCards({
  plans,
  cycle,
  mode,
  current,
  currentInterval,
  next = null,
  awaited = null,
  sale,
}: PickerInput): PickerCard[] {
  const isMine = (offer: PlanOffer) =>
    offer.id === current &&
    (!isPaidPlan(offer) ||
      currentInterval === null ||
      !yearlyOffered(plans) ||
      cycleInterval(cycle) === currentInterval)
  // Switching the current plan to yearly billing is an upgrade that is charged now. Switching it to
  // monthly billing takes effect at the renewal.
  const isUp = ({ id }: PlanOffer) =>
    id === current ? cycle === 'yearly' : planRank(id) > planRank(current)

  const isShown = (priced: PricedPlan | null, { id }: PlanOffer) =>
    priced?.plan === id && priced.interval === cycleInterval(cycle)

  const ups = plans.filter((offer) => !isMine(offer) && isUp(offer))
  const forward =
    mode === 'app' ? recommendedOffer(ups) : plans.find(({ recommended }) => recommended)

  return plans.map((offer) => ({
    offer,
    action: actionOf(offer),
    forward: offer === forward,
    was: cycle === 'monthly' ? beforeDollars(sale, offer.id, offer.monthlyCents) : null,
  }))

  function actionOf(offer: PlanOffer): PickerCard['action'] {
    if (isShown(awaited, offer)) return 'awaited'
    if (mode === 'onboarding') return 'start'
    if (isMine(offer)) return next ? 'keep' : 'own'
    if (isShown(next, offer)) return 'next'
    return ups.includes(offer) ? 'move_up' : 'switch'
  }
}

const recommendedOffer = (ups: readonly PlanOffer[]) =>
  ups.find(({ recommended }) => recommended) ??
  ups.toSorted((a, b) => planRank(a.id) - planRank(b.id))[0]

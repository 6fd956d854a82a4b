import { planAbove, planOffer } from '../entry/plan-catalogue.ts'
import { useBilling, visibleBilling } from '../entry/use-billing.ts'

/** Finds out whether the account could move to a larger plan. If the plans are unknown, it cannot. */
export function usePlanAbove(plan: string | null, wanted: boolean) {
  const billing = useBilling(wanted)
  const plans = visibleBilling(billing)?.plans ?? []
  return {
    settled: !billing.isPending,
    above: planAbove(plan, plans) !== null,
    name: planOffer(plan, plans)?.name ?? null,
  }
}

import { planAbove, planOffer } from '../entry/plan-catalogue.ts'
import { useBilling, visibleBilling } from '../entry/use-billing.ts'

/** Checks whether the account can move to a larger plan. Unknown plans count as none. */
export function usePlanAbove(plan: string | null, wanted: boolean) {
  const billing = useBilling(wanted)
  const plans = visibleBilling(billing)?.plans ?? []
  return {
    settled: !billing.isPending,
    above: planAbove(plan, plans) !== null,
    name: planOffer(plan, plans)?.name ?? null,
  }
}

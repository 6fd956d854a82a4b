import type { BillingPlanAnswer, BillingPlanChange } from '@plivan/contract/records/billing.ts'
import { track } from '../../../core/analytics/track.ts'
import { api } from '../../../core/api/api.ts'
import { keepFirstAd } from '../../../tasks/entry/first-ad.ts'
import { type Cycle, cycleInterval } from '../../entry/plan-catalogue.ts'
import { lockedNow } from '../../entry/plan-lock.ts'
import { saleProperty } from '../../entry/sale.ts'
import { payInBrowser } from './await-payment.ts'
import { checkoutKey } from './started-checkouts.ts'

/** The server changed the plan immediately, or will do so when the period ends. */
export type ChangedPlan = Exclude<BillingPlanAnswer, { kind: 'checkout' }>

interface PlanWish {
  plan: string
  cycle: Cycle
  from: NonNullable<BillingPlanChange['from']>
}

/** Changes the plan. Resolves to null when it opens a payment page in the browser instead. */
export async function askForPlan({ plan, cycle, from }: PlanWish): Promise<ChangedPlan | null> {
  const interval = cycleInterval(cycle)
  const answer = await api.billingPlan({ plan, interval, from })
  if (answer.kind !== 'checkout') return answer

  if (lockedNow()) keepFirstAd()
  track('checkout_started', { kind: 'plan', plan, cycle, from, ...saleProperty() })
  const choice = { kind: 'plan', plan, interval } as const
  void payInBrowser(choice, checkoutKey(choice), answer.url)
  return null
}

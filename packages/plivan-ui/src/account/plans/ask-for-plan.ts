import type { BillingPlanAnswer, BillingPlanChange } from '@plivan/contract/records/billing.ts'
import { track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { type Cycle, cycleInterval } from '../entry/plan-catalogue.ts'
import { saleProperty } from '../entry/sale.ts'
import { awaitPayment } from './settle-checkouts.ts'
import { checkoutKey, keepCheckout } from './started-checkouts.ts'

type PlanAnswer =
  | Exclude<BillingPlanAnswer, { kind: 'checkout' }>
  | { kind: 'opened' }
  /** The payment page waits at the address, but no browser opened it. */
  | { kind: 'not-opened'; url: string }

interface PlanWish {
  plan: string
  cycle: Cycle
  from: NonNullable<BillingPlanChange['from']>
}

/** Changes the plan, or opens the page on which it is paid first and waits for that. */
export async function askForPlan({ plan, cycle, from }: PlanWish): Promise<PlanAnswer> {
  const interval = cycleInterval(cycle)
  const answer = await api.billingPlan({ plan, interval, from })
  if (answer.kind !== 'checkout') return answer

  track('checkout_started', { kind: 'plan', plan, cycle, from, ...saleProperty() })
  const choice = { kind: 'plan', plan, interval } as const
  keepCheckout(choice, checkoutKey(choice))
  void awaitPayment('plan')
  try {
    await getTransport().openExternal(answer.url)
    return { kind: 'opened' }
  } catch {
    return { kind: 'not-opened', url: answer.url }
  }
}

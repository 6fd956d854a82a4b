import {
  type BillingPlanAnswer,
  type BillingPlanChangeSchema,
} from '@plivan/contract/records/billing.ts'
import type { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import type { Call, Service } from '../module.ts'
import { billingOf, periodCents } from './billing-account.ts'
import { monthCents } from './catalogue.ts'
import { openCheckout } from './checkout.ts'
import { planIsLive } from './live-plan.ts'
import { offersNow } from './sale.ts'

/**
 * Changes the plan. An upgrade begins once it is paid for on a payment page, a downgrade when the
 * period ends. Until then, choosing the current plan again cancels the change.
 */
export function changePlan(
  service: Service,
  { account, organization }: Pick<Call, 'account' | 'organization'>,
  { plan, interval }: z.output<typeof BillingPlanChangeSchema>,
): BillingPlanAnswer {
  if (!account.ownsOrganization) {
    refuse('FORBIDDEN', 'Only people with the billing permission can change the plan.')
  }
  if (organization.platform === 'enterprise') {
    refuse('CONFLICT', 'Your company’s plan was arranged with us. Write to us to change it.')
  }
  const offers = offersNow(service)
  const offer = offers.find(({ id, monthlyCents }) => id === plan && monthlyCents > 0)
  if (!offer) return refuse('VALIDATION', 'There is no such plan.', { field: 'plan' })
  const choice = { plan, interval, monthCents: monthCents(offer, interval) }
  const organizationId = organization.id
  const billing = billingOf(service.store, organizationId)
  const { running, card } = billing

  function payOnPage(): BillingPlanAnswer {
    const cents = periodCents(choice)
    // Includes the number of invoices, so that buying the same plan again after a payment is a new
    // purchase.
    const key = `${plan} ${interval} ${cents} ${billing.invoices.length}`
    const wish = { organizationId, payerId: account.id, key, cents }
    return {
      kind: 'checkout',
      url: openCheckout(service, { ...wish, buys: { kind: 'plan', ...choice } }),
    }
  }

  if (!running || !planIsLive(organization, service.now())) return payOnPage()
  if (organization.subscription?.status === 'past_due') {
    if (!card) return payOnPage()
    refuse('CONFLICT', 'Your last payment did not go through. Update your card first.')
  }
  const save = (changed: typeof running) =>
    service.store.commit((change) =>
      change.put('billingAccounts', { ...billing, running: changed }),
    )
  if (running.plan === plan && running.interval === interval) {
    if (!running.next) refuse('CONFLICT', 'You are on this plan already.')
    save({ ...running, next: null })
    return { kind: 'changed', plan, renewsAt: running.periodEnd }
  }
  const rank = (id: string) => offers.findIndex((other) => other.id === id)
  const up = plan === running.plan ? interval === 'year' : rank(plan) > rank(running.plan)
  if (up) return payOnPage()
  save({ ...running, next: choice, cancelAtPeriodEnd: false })
  return { kind: 'scheduled', plan: running.plan, scheduledPlan: plan, at: running.periodEnd }
}

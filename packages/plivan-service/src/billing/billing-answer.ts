import type { Billing } from '@plivan/contract/records/billing.ts'
import { membersOf } from '../accounts/account.ts'
import type { Call, Service } from '../module.ts'
import { billingOf, nextChoice, periodCents } from './billing-account.ts'
import { portalUrl } from './portal-pages.ts'
import { offersNow } from './sale.ts'

type Who = Pick<Call, 'account' | 'organization'>

export function billingAnswer(service: Service, { account, organization }: Who): Billing {
  // Only the owner gets the address of the billing page, because anyone who knows it can cancel the
  // plan there.
  if (!account.ownsOrganization) return { visible: false, manageUrl: service.url() }
  const { running, card } = billingOf(service.store, organization.id)
  const { plan, subscription } = organization
  // An unpaid plan keeps its record until it is paid for again.
  const live = running && plan === running.plan ? running : null
  const { next = null, cancelAtPeriodEnd = false } = live ?? {}
  // While a payment is overdue, the start of the next period is unknown.
  const periodEnd = (subscription?.status !== 'past_due' && live?.periodEnd) || null
  const method = card && { ...card, declines: undefined, holderId: undefined }
  const selfServe = organization.platform !== 'enterprise'

  return {
    visible: true,
    plan: plan ?? 'free',
    status: subscription?.status ?? null,
    seats: {
      used: membersOf(service.store, organization.id).length,
      limit: organization.seats,
      included: null,
      extra: 0,
    },
    renewsAt: cancelAtPeriodEnd ? null : periodEnd,
    cancelAtPeriodEnd,
    currentPeriodEnd: periodEnd,
    monthlyTotalCents: live?.monthCents ?? null,
    currency: 'usd',
    interval: live?.interval ?? null,
    periodTotalCents: live && periodCents(nextChoice(live)),
    scheduledPlan: next?.plan ?? null,
    scheduledInterval: next?.interval ?? null,
    plans: selfServe ? offersNow(service) : [],
    paymentMethod: method,
    paymentMethods: method ? [{ ...method, isDefault: true }] : [],
    configured: true,
    selfServe,
    manageUrl: portalUrl(service, organization.id),
  }
}

import type { BillingVisible, PaymentMethod } from '@plivan/contract/records/billing.ts'
import { cardBrand } from '../../account/entry/payment-card.ts'
import type { Tone } from '../../kit/look/tones.ts'
import { formatMoney } from '../../lib/currency.ts'
import { formatDate } from '../../lib/format-time.ts'
import { pad2 } from '../../lib/words.ts'
import { BILLING_COPY as COPY } from './billing-copy.ts'

const STATUS_TONES: Readonly<Record<string, Tone>> = {
  active: 'green',
  trialing: 'blue',
  past_due: 'amber',
  unpaid: 'red',
}

type Subscription = Pick<BillingVisible, 'status' | 'cancelAtPeriodEnd'>

export function subscriptionTag({ status, cancelAtPeriodEnd }: Subscription) {
  if (!status) return null
  if (cancelAtPeriodEnd) return { label: COPY.endsSoon, tone: 'amber' } as const
  return { label: COPY.status[status] ?? status, tone: STATUS_TONES[status] ?? 'neutral' }
}

/** The date on which the plan ends, or the date and amount of the next payment. */
export function nextDate(billing: BillingVisible) {
  const { cancelAtPeriodEnd, currentPeriodEnd, renewsAt, periodTotalCents, currency } = billing
  const day = formatDate((cancelAtPeriodEnd ? currentPeriodEnd : renewsAt) ?? '')
  if (!day) return null
  if (cancelAtPeriodEnd) return { label: COPY.ends, value: day }
  const amount = periodTotalCents === null ? null : formatMoney(periodTotalCents, currency)
  return { label: COPY.nextInvoice, value: amount === null ? day : `${day} · ${amount}` }
}

export function includedSeats({ included, extra }: BillingVisible['seats']) {
  if (included === null) return null
  return extra > 0 ? `${included} + ${extra}` : `${included}`
}

export const paymentMethodCard = ({ brand, last4, expMonth, expYear }: PaymentMethod) => ({
  title: COPY.payment.card(cardBrand(brand), last4),
  sub: COPY.payment.expires(pad2(expMonth), pad2(expYear % 100)),
})

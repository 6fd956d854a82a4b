import type { BillingVisible } from '@plivan/contract/records/billing.ts'
import { paymentDueCode } from '../../account/entry/payment-due.ts'
import { ContactUs, useCanContactUs } from '../../assistant/entry/support-door.tsx'
import { BILLING_COPY } from './billing-copy.ts'

export function BillingQuestion({ billing: { status } }: { billing: BillingVisible }) {
  // The question makes no sense without a way to contact support.
  if (!useCanContactUs()) return null
  return (
    <div className="flex items-center gap-2 pr-2 pl-5 text-13 text-ink-2">
      <span className="grow whitespace-nowrap">{BILLING_COPY.question}</span>
      <ContactUs title={BILLING_COPY.title} code={paymentDueCode(status)} />
    </div>
  )
}

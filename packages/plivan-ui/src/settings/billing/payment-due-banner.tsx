import type { BillingVisible } from '@plivan/contract/records/billing.ts'
import { shownCard } from '../../account/entry/payment-card.ts'
import { isPaymentDue, usePaymentFailed } from '../../account/entry/payment-due.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Banner } from '../../kit/layout/banner.tsx'
import { formatDate } from '../../lib/format-time.ts'
import { BILLING_COPY } from './billing-copy.ts'
import { PortalButton } from './portal-button.tsx'
import type { BillingPortal } from './use-billing-portal.ts'

const { due: COPY, payment } = BILLING_COPY

interface PaymentDueBannerProps {
  billing: BillingVisible
  portal: BillingPortal | null
}

/** Warns that the last payment failed and when the plan stops, with a link to change the card. */
export function PaymentDueBanner({ billing, portal }: PaymentDueBannerProps) {
  const stopped = usePaymentFailed()
  const graceUntil = usePlivan(({ session }) => session?.subscription?.graceUntil)
  if (!isPaymentDue(billing.status)) return null
  const stopsOn = formatDate(graceUntil ?? '')
  return (
    <Banner
      tone={stopped ? 'red' : 'amber'}
      icon="alert"
      title={COPY.title}
      action={
        <PortalButton
          action="update_card"
          portal={portal}
          manageUrl={billing.manageUrl}
          variant="primary"
          size="sm"
        >
          {shownCard(billing) ? payment.update : payment.add}
        </PortalButton>
      }
    >
      {stopped || !stopsOn ? COPY.stopped : COPY.grace(stopsOn)}
    </Banner>
  )
}

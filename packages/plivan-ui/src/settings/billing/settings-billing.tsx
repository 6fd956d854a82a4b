import { useCheckoutReturn } from '../../account/entry/checkout-return.ts'
import { useBilling } from '../../account/entry/use-billing.ts'
import { Card } from '../../kit/layout/card.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { ReadError } from '../parts/read-error.tsx'
import { SettingsView, ViewHead } from '../parts/settings-view.tsx'
import { BILLING_COPY as COPY } from './billing-copy.ts'
import { BillingQuestion } from './billing-question.tsx'
import { CreditsCard } from './credits-card.tsx'
import { PaymentCard } from './payment-card.tsx'
import { PaymentDueBanner } from './payment-due-banner.tsx'
import { PlanCard } from './plan-card.tsx'
import { useBillingPortal } from './use-billing-portal.ts'

/** The organisation's plan, credits and card. */
export function SettingsBilling() {
  const read = useBilling()
  const portal = useBillingPortal()
  useCheckoutReturn()

  function content() {
    if (read.isPending) return <LoadingCard />
    if (!read.data) return <ReadError read={read} title={COPY.loadFailed} />
    const billing = read.data
    if (!billing.visible) {
      const { title, sub } = COPY.hidden
      return <EmptyState icon={<Icon name="lock" />} title={title} description={sub} />
    }
    const ownPortal = billing.configured && billing.selfServe ? portal : null
    const isByHand = billing.configured && !billing.selfServe
    return (
      <div className="flex flex-col gap-4">
        <PaymentDueBanner billing={billing} portal={ownPortal} />
        {/* The credits fill the second column. Without them there is only one column. */}
        <div className="grid gap-4 @min-[680px]:auto-cols-[minmax(0,640px)]">
          <PlanCard billing={billing} portal={ownPortal} />
          <CreditsCard className="@min-[680px]:col-start-2 @min-[680px]:row-span-2 @min-[680px]:row-start-1" />
          <PaymentCard billing={billing} portal={ownPortal} />
          {/* Plans that are changed by hand already have a contact link on their card. */}
          {!isByHand && <BillingQuestion billing={billing} />}
        </div>
      </div>
    )
  }

  return (
    <SettingsView className="@container">
      <ViewHead title={COPY.title} />
      {content()}
    </SettingsView>
  )
}

const LoadingCard = () => (
  <Card padded aria-busy className="h-72 gap-4">
    {['w-40', 'w-full', 'w-3/4', 'w-1/2'].map((width) => (
      <Skeleton key={width} className={`h-3.5 rounded-pill ${width}`} />
    ))}
  </Card>
)
